namespace Client;

// What the building makes or grows, and the round button over it.
public sealed partial class HeadBuildInfo
{
    const string ItemTable = "ItemTemplate", Icons = "ItemIcon";

    uint m_curOtherBarTime, otherBarSeconds;
    int m_creaetType, m_createId;

    /// <summary>Follows a production until it is done; then its icon is over the building. The view has no bar for it.</summary>
    /// <param name="creaetType">With the id: what the scripts are told when the player touches the icon.</param>
    public void UpdateOtherBar(uint startTime, uint completeTime, string tip, string showItemIconPath, int creaetType, int createId,
        bool isEnableProValue)
    {
        CancelCalls(nameof(CountProduction));
        (m_creaetType, m_createId) = (creaetType, createId);
        long now = Util.GetServerTime();
        if (startTime == completeTime || now >= completeTime)
        {
            ShowProduct();
            return;
        }
        m_curOtherBarTime = (uint)Math.Abs(now - startTime + 1);
        otherBarSeconds = completeTime - startTime;
        CallEvery(nameof(CountProduction), 1, 1);
    }

    /// <summary>Stops following a production.</summary>
    public void HideOtherBarInfo()
    {
        CancelCalls(nameof(CountProduction));
        (m_curOtherBarTime, m_creaetType, m_createId) = (0, 0, 0);
    }

    void ShowFunction(BuildData build)
    {
        var answer = Util.CallMethod("BuildingManager.GetBuildHeadIsOpen", build.buildTypeId);
        bool isOpen = answer is [true, ..] && !m_imgArrow.Visible;
        if (isOpen)
            m_btnSeeds.Icon = answer is [_, string icon, ..] ? icon : "";
        m_btnSeeds.Visible = isOpen;
    }

    /// <summary>The herb over a ripe field, a bag of seeds over an empty one.</summary>
    void ShowHarvest(BuildData field)
    {
        m_btnSeeds.Visible = field.produceTime != 0 && Util.GetServerTime() >= field.produceTime && field.storage > 0;
        if (field.farmseedid != 0 && m_btnSeeds.Visible)
        {
            m_btnSeeds.Icon = ItemAddress(Parts, "icon_zjm_lingcao");
        }
        else if (field is { farmseedid: 0, storage: 0, farmlastproducetime: 0 })
        {
            m_btnSeeds.Icon = ItemAddress(Icons, "icon_1801");
            m_btnSeeds.Visible = true;
        }
        CheckProduction(field);
    }

    void CheckProduction(BuildData field)
    {
        if (m_btnSeeds.Visible || field.farmlastproducetime != 0 || field.farmseedid == 0)
        {
            HideOtherBarInfo();
            return;
        }
        using var seed = Tables.Row(field.farmseedid, ItemTable);
        if (seed == null)
        {
            LogUtil.LogError("HeadBuildInfo.UpdateHeadInfo:种子模版ID在物品模版表中找不到。" + field.farmseedid);
            return;
        }
        int shorter = (int)Convert.ToDouble(LuaHelper.GetDataTableManager()!.GetValueByField((int)field.tempId, BuildingTable, "fReuseA"));
        uint growth = (uint)(seed.Whole("iReuseC") * (1 - shorter));
        UpdateOtherBar(field.farmlastproducetime - growth, field.farmlastproducetime, "", seed.Text("szIconPath"), 0, 0, false);
    }

    [ByName]
    void CountProduction()
    {
        if (++m_curOtherBarTime > otherBarSeconds)
            ShowProduct();
    }

    void ShowProduct()
    {
        if (tempBuildData is { farmseedid: not 0 } field && !m_btnSeeds.Visible)
        {
            using var seed = Tables.Row(field.farmseedid, ItemTable);
            if (seed != null)
                (m_btnSeeds.Icon, m_btnSeeds.Visible) = (ItemAddress(Icons, seed.Text("szIconPath")), true);
        }
        HideOtherBarInfo();
    }

    static string ItemAddress(string package, string item) => Packages.AddressOf(package, item) ?? "";

    void OnClickFunction()
    {
        if (IsEditing || !BuildDataMgr.Instance.TryGetData(uid, out var stored))
            return;
        if (tempBuildData is { IsFarm: true } field)
            Util.CallMethod("BuildingOperCtrlForLingTianCtrl.Open", field, mainView.Address, mainView.Id);
        else
            Util.CallMethod("BuildingManager.OpenBuildingMainPanelByType", stored!.buildTypeId, m_creaetType, m_createId);
    }
}
