namespace Client;

// The way into a fight and out of it.
public static partial class Util
{
    /// <summary>One model of a fight is there, or will never be. The scripts show how many are left.</summary>
    public static void RemovePreLoadModelCount()
    {
        var state = QVGlobalData.Instance;
        state.RemovePreLoadModelCount(1);
        CallMethod("PayavisitFXAnimCtrl.SetTransitionValue", state.curPreLoadModelCount, state.preLoadModelCount);
    }

    /// <summary>Begins the fight.</summary>
    /// <param name="delay">In seconds.</param>
    /// <param name="isInitPreData">Shows the units first that were loaded ahead.</param>
    [LuaBound]
    public static void NotifyStartEnterCombat(float delay, bool isInitPreData)
    {
        if (isInitPreData)
            ManualInitPreSpawnData();
        LuaHelper.GetSpawnerManager()!.DelayNotifyStartEnterCombat(delay);
    }

    /// <summary>Those who have been loaded for a fight appear; monsters wait for their wave.</summary>
    [LuaBound]
    public static void ManualInitPreSpawnData() => LuaHelper.GetSpawnerManager()!.InitPreSpawnData();

    /// <summary>Holds everybody who fights, or lets them go on.</summary>
    [LuaBound]
    public static void PauseAllUnitCombat(bool isPause) => MsgEvent.Broadcast(Event_Name.OnPauseCombat, isPause);

    /// <summary>While true, bundles stay in memory although nobody uses them.</summary>
    [LuaBound]
    public static void DisableABAutoUnload(bool isDisable) => LuaHelper.GetResManager()!.DisableAutoUnload(isDisable);

    [LuaBound]
    public static bool IsDisableABAutoUnload() => LuaHelper.GetResManager()!.IsDisableABAutoUnload;

    /// <summary>Loads the models of a fight and what they can do, and tells the scripts of each row that it is there.</summary>
    [LuaBound]
    public static void LoadAllCoatardModelInMemory(LuaTable? dataTable)
    {
        if (dataTable == null)
            return;
        const string models = "BuildABs/Model/", actions = "BuildABs/Config/Action/";
        var resources = LuaHelper.GetResManager()!;
        DisableABAutoUnload(true);
        foreach (object? entry in dataTable.ToArray() ?? [])
        {
            using var row = entry as LuaTable;
            if (row == null)
                continue;
            string model = models + row.Text("szModelName"), action = actions + row.Text("szActionAsset"), mount = row.Text("rideResName");
            if (resources.IsABLoadComplete(model))
            {
                LoadActions(action);
                continue;
            }
            if (mount.Length > 0)
                resources.LoadPrefab(models + mount, "", callback: null);
            resources.LoadPrefabAsync(model, "", _ => LoadActions(action));
        }

        void LoadActions(string action)
        {
            if (resources.IsABLoadComplete(action))
                CallMethod("CombatManager.OnLoadCoatardInMemoryCom");
            else
                resources.LoadAsset(action, "", _ => CallMethod("CombatManager.OnLoadCoatardInMemoryCom"));
        }
    }
}
