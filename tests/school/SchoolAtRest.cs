using Tests.Play;

namespace Tests.School;

/// <summary>What holds in every school whose player is at home and has done nothing for a while.</summary>
public static class SchoolAtRest
{
    public static IEnumerable<string> Faults(PlayedSchool school)
    {
        var scenes = LuaHelper.GetSceneManager()!;
        if (scenes is not { sceneID: GameConst.MainSceneID, IsLoadingScene: false, isCutScene: false, isInStory: false, isInRecruitStory: false, isInOtherSchoolScene: false, isEnterGame: true })
            yield return $"the school is not there: scene {scenes.sceneID}, loading {scenes.IsLoadingScene} {scenes.isCutScene}, "
                + $"story {scenes.isInStory} {scenes.isInRecruitStory}, visit {scenes.isInOtherSchoolScene}, inside {scenes.isEnterGame}";
        foreach (string name in Outings.AtHome.Where(name => Buttons.Find(name) == null))
            yield return $"{name} cannot be pressed";
        foreach (string panel in new[] { "Tip/Wait", "Loading/Main", "MainPanel/Away", "Showcase/Story", "BuildingMain/Layout", "Battle/Main", "Battle/Result", "BuildingMain/Editor" })
        {
            if (PlayedGame.UI(panel) != null)
                yield return $"{panel} is still there";
        }
        if (Clock.Scale != 1)
            yield return $"time goes {Clock.Scale} times as fast";
        foreach (string fault in People(school).Concat(Copies()).Concat(Houses(school)).Concat(Teams(school)))
            yield return fault;
    }

    /// <summary>Each disciple lives there once.</summary>
    static IEnumerable<string> People(PlayedSchool school)
    {
        string[] served = [.. school.ServedDisciples().Select(line => line.Split(' ')[0])];
        var there = PlayedSchool.Objects.GetPlayerGos();
        foreach (string uid in served.Except(there.Keys))
            yield return $"{uid} is missing";
        foreach (string uid in there.Keys.Except(served))
            yield return $"{uid} is not known to the server";
        var known = there.Values.Concat(PlayedSchool.Objects.GetOtherPlayerGoDict().Values).ToHashSet();
        foreach (var unit in World.All<PlayerUnitCtrl>().Where(unit => !known.Contains(unit.Object)))
            yield return $"{unit.PlayerUnitData?.uid} is there once more, as {unit.Object.Name}";
        foreach (var (uid, person) in there)
        {
            if (!person.ActiveInScene)
                yield return $"{uid} is switched off";
            else if (person.Get<PlayerUnitCtrl>() is { modelTran: null, curExcuteAI: not E_AIType.ExperRisk and var activity })
                yield return $"{uid} cannot be seen, {activity}";
        }
    }

    static IEnumerable<string> Copies() => new[] { "CombatPlayer", "Robot", "Enemy" }
        .SelectMany(tag => World.AllTagged(tag).Select(left => $"{left.Name} of a fight is still there"));

    /// <summary>The same buildings as the server knows, and each of them stands where it belongs.</summary>
    static IEnumerable<string> Houses(PlayedSchool school)
    {
        string[] known = PlayedSchool.Known(), served = school.Served();
        foreach (string building in known.Except(served))
            yield return $"the server does not know the building {building}";
        foreach (string building in served.Except(known))
            yield return $"the building {building} is missing";
        var things = PlayedSchool.Objects.GetBuildingGoDict();
        foreach (var building in BuildDataMgr.Instance.GetBuildDataDict().Values.Where(building => building.buildTypeId > 0))
        {
            if (building.isStorage)
                continue;
            if (!things.TryGetValue(building.uid ?? "", out var thing) || !thing.IsAlive() || !thing.ActiveInScene)
                yield return $"{building.uid} {building.name} does not stand there";
        }
        foreach (string uid in things.Keys.Where(uid => !known.Any(building => building.StartsWith(uid + ' ', StringComparison.Ordinal))))
            yield return $"{uid} stands there without a record";
    }

    static IEnumerable<string> Teams(PlayedSchool school)
    {
        foreach (var team in PlayerDataMgr.Instance.GetAllTeam().Values)
        {
            foreach (string uid in team.GetMemberList().Where(uid => uid != ""))
            {
                if (PlayedSchool.Objects.GetPlayerGos().GetValueOrDefault(uid)?.Get<PlayerUnitCtrl>() is not { } member)
                    yield return $"{uid} of team {team.teamId} is not there";
                else if (!team.IsAtHome && member.teamId != team.teamId)
                    yield return $"{uid} is in team {team.teamId}, and thinks he is in {member.teamId}";
            }
        }
        foreach (var (uid, person) in PlayedSchool.Objects.GetPlayerGos())
        {
            int id = person.Get<PlayerUnitCtrl>()!.teamId;
            if (id >= 0 && !(PlayerDataMgr.Instance.TryGetTeam(id, out var team) && team.IsExistInTeam(uid)))
                yield return $"{uid} thinks he is in team {id}, which does not have him";
        }
    }
}
