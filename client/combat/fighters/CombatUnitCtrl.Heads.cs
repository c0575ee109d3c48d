namespace Client;

// The view over the head.
public partial class CombatUnitCtrl
{
    const float HeadOffset = 0.9f;

    public void InitHeadInfo()
    {
        if (uuid.Length == 0)
        {
            LogUtil.LogError($"CombatUnitCtrl.InitHeadInfo--->unitData is null{Object}  objectType:{objectType}");
            return;
        }
        if (HeadUnitInfoMgr.Instance.GetOrCreateHeadInfo(uuid, Transform) is not { } view)
            return;
        view.InitInfo(uuid, unitData, HeadOffset);
        if (BiologyRow.Find(unitData.tempId) is { HeadIcon: { Length: > 0 } icon })
            view.UpdateOtherName($"<img src='{icon}'>");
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
}
