namespace Client;

// The view over the head. Disciples, robots and the boss of all schools bring their hit points; the scripts give those of the others.
public partial class CombatUnitCtrl
{
    const float HeadOffset = 0.9f, MountedHeadOffset = 1.18f;

    static E_SceneType SceneType => LuaHelper.GetSceneManager()?.sceneType ?? E_SceneType.None;

    /// <summary>Gives the unit a view over its head.</summary>
    public void InitHeadInfo()
    {
        if (uuid.Length == 0)
        {
            LogUtil.LogError($"CombatUnitCtrl.InitHeadInfo--->unitData is null{Object}  objectType:{objectType}");
            return;
        }
        if (HeadUnitInfoMgr.Instance.GetOrCreateHeadInfo(uuid, Transform) is not { } view)
            return;
        if (objectType is E_ObjectType.Player or E_ObjectType.Robot)
            ShowDisciple(view);
        else
            ShowBiology(view);
        if (!unitData.isOpen || !Object.Active)
            view.Hide();
        if (!unitData.isOpen || objectType != E_ObjectType.Npc)
            return;
        Util.CallMethod("GuideManager.CheckTriggerArrow3DGuide", unitData.tempId, 0);
        CheckInCreateItem();
    }

    public void ShowHead()
    {
        if (HeadUnitInfoMgr.Instance.TryGetHeadInfo(uuid, out var view))
            view.Show();
    }

    protected virtual void CheckInCreateItem() { }

    void ShowDisciple(HeadUnitInfo view)
    {
        if (unitData is not PlayerData disciple)
        {
            LogUtil.LogError("找不到对应的修真者数据");
            return;
        }
        view.InitInfo(uuid, disciple, SceneType == E_SceneType.SchoolQieCuo ? MountedHeadOffset : HeadOffset);
        long start = hp = maxHp = disciple.StartHP;
        if (objectType == E_ObjectType.Robot)
            view.InitEnemyBloodInfo(start, start, disciple.isShowPercentBar);
        else
            view.InitBloodInfo(start, start, disciple.isShowPercentBar);
        UpdateHP(start);
        disciple.isHasHandleNeed = false;
        view.ShowNeedTip(false, "", 0);
    }

    void ShowBiology(HeadUnitInfo view)
    {
        if (objectType == E_ObjectType.WorldBoss && unitData is MonsterData boss)
        {
            view.InitInfo(uuid, boss, 0);
            view.InitSpecEnemyBloodInfo(boss.curHP, boss.maxHP, boss.isShowPercentBar);
            (hp, maxHp) = (boss.curHP, boss.maxHP);
            UpdateHP(hp);
        }
        else
        {
            view.InitInfo(uuid, unitData, HeadOffset);
        }
        if (BiologyRow.Find(unitData.tempId) is { HeadIcon: { Length: > 0 } icon })
            view.UpdateOtherName($"<img src='{icon}'>");
    }

    void ShowHP(long newHP)
    {
        if (!HeadUnitInfoMgr.Instance.TryGetHeadInfo(uuid, out var view))
            return;
        if (objectType == E_ObjectType.WorldBoss)
            view.UpdateSpecEnemyBloodInfo(newHP, maxHp, true);
        else if (objectType == E_ObjectType.Player)
            view.UpdateBloodInfo(newHP, maxHp, true);
        else
            view.UpdateEnemyBloodInfo(newHP, maxHp, true);
    }
}
