namespace Tests.School;

/// <summary>What a player would miss, in lines that can be compared before and after.</summary>
static class SchoolState
{
    /// <summary>Buildings with their records and views, locked land, residents, disciples and guests: who is there, and whether he can be seen.</summary>
    public static string[] Look() =>
    [
        .. Houses,
        .. BuildDataMgr.Instance.GetBuildDataDict().Values.Where(build => build.buildTypeId > 0).Select(Describe).Order(),
        .. PlayedSchool.Objects.GetBuildingNpcGoDict().Where(pair => pair.Value.IsAlive()).Select(pair => "resident " + pair.Key.Split('_')[0]).Order(),
        .. PlayedSchool.Objects.GetPlayerGos().Select(pair => $"disciple {pair.Key} {IsThereOrAway(pair.Value.Get<PlayerUnitCtrl>()!)}").Order(),
        .. PlayedSchool.Objects.GetOtherPlayerGoDict().Keys.Select(uid => uid.Split('_')[0]).Order(),
        .. Areas,
        .. World.AllTagged(GameConst.NpcTag).Select(person => person.Name.Split('_')[0]).Order(),
    ];

    public static string[] Houses => [.. PlayedSchool.Objects.GetBuildingGoDict().Select(pair =>
        $"{pair.Key} {pair.Value.ActiveInScene} {pair.Value.Transform.Position:0.0} {pair.Value.Transform.Child(0).Euler.Y:0} {HasView(pair.Key)}").Order()];

    /// <summary>Land that is still locked, and which of it shows a sign.</summary>
    static IEnumerable<string> Areas => Enumerable.Range(0, Buildings.Instance.Group.Transform.ChildCount)
        .Select(i => Buildings.Instance.Group.Transform.Child(i).Object)
        .Where(thing => thing.Name.StartsWith("LockUnopenArea") && thing.ActiveInScene)
        .Select(area => $"{area.Name} {HasView(area.Name)}").Order();

    /// <summary>Whoever is away may have kept his model, far from all eyes.</summary>
    static bool IsThereOrAway(PlayerUnitCtrl disciple) => disciple.curExcuteAI == E_AIType.ExperRisk || disciple.modelTran != null;

    static bool HasView(string uid) => HeadBuildInfoMgr.Instance.TryGetHeadInfo(uid, out _);

    static string Describe(BuildData build) =>
        $"record {build.uid} {build.tempId} {build.level} {build.gridIndex} {build.rotationAngle} {build.cusGridIndex} {build.cusRotationAngle} {build.isStorage}";
}
