using System.Collections;

namespace Client;

// Candidates walk up to the school's gate, and the first one talks.
sealed partial class SceneManager
{
    const int TalkParameter = 310, GateKeeper = 118;
    const float Farthest = 158, Nearest = 154;

    List<SceneObject>? m_tempRecruStoryGo;
    Routine? recruitEnd;

    /// <summary>People who want to join walk up to the gate, and one of them is chosen.</summary>
    /// <param name="randomModelNames">Ids of models, parted by commas: one group comes nearer with each, the second starts farther off.</param>
    /// <param name="func">Called once when they have arrived.</param>
    [LuaBound]
    public void TriggerRecruPlayerStory(string randomModelNames, string vecModelNames, string vecItemResNames, LuaFunction? func, float scale, float speed)
    {
        EndRecruPlayerStory();
        SetRecruPlayerCamera();
        m_tempRecruStoryGo = [];
        People.Instance.IsLoading = isInRecruitStory = true;
        string range = DataTableMgr.GetValueByField(TalkParameter, "ServerParameter", "szValue") as string ?? "";
        if (DrawTalk(range, out int textId) is not { } talk)
        {
            EngineLog.Error($"配置的广开山门对话的随机范围有错，在ClientText表中找不到.{range}   {textId}");
            recruitEnd = StartRoutine(OnDelayRecruPlayerStory(0.1f, func));
            return;
        }
        var group = new RecruitGroup(m_tempRecruStoryGo, talk, scale, speed);
        foreach (int model in ModelIds(randomModelNames))
            WindowModels.LoadPureModel(model, loaded => Place(group, loaded, isNearer: true), "", null);
        foreach (int model in ModelIds(vecModelNames))
            WindowModels.LoadPureModel(model, loaded => Place(group, loaded, isNearer: false), "", null);
        recruitEnd = StartRoutine(OnDelayRecruPlayerStory(8, func));
    }

    /// <summary>Ends the walk of the recruits to the gate.</summary>
    [LuaBound]
    public void EndRecruPlayerStory()
    {
        isInRecruitStory = false;
        if (m_tempRecruStoryGo == null)
            return;
        People.Instance.IsLoading = false;
        StopRoutine(recruitEnd);
        foreach (var recruit in m_tempRecruStoryGo)
            recruit.DestroyNow();
        (m_tempRecruStoryGo, recruitEnd) = (null, null);
        HeadUnitInfoMgr.Instance.RemoveAllTempHeadView();
    }

    /// <summary>What the candidates of one call share.</summary>
    sealed class RecruitGroup(List<SceneObject> models, string talk, float scale, float speed)
    {
        public List<SceneObject> Models { get; } = models;
        public string Talk { get; } = talk;
        public float Scale { get; } = scale;
        public float Speed { get; } = speed;
        public float Depth { get; set; } = Farthest;
        public bool HasTalked { get; set; }
    }

    void Place(RecruitGroup group, SceneObject model, bool isNearer)
    {
        if (group.Models != m_tempRecruStoryGo)
        {
            model.DestroyNow();
            return;
        }
        group.Models.Add(model);
        model.SetActive(true);
        float step = Chance.Range(1f, 3), depth = isNearer ? group.Depth - step : group.Depth + step;
        group.Depth = isNearer && depth < Nearest ? Farthest : depth;

        var place = model.Transform;
        place.LocalScale = new Vector3(group.Scale);
        place.Position = new Vector3(Chance.Range(-22f, -18), -5.04f, group.Depth);
        place.LocalEuler = new Vector3(0, 180, 0);
        model.Layer = Math.Max(Layers.Number("Player"), 0);
        var body = model.Add<CapsuleShape>();
        (body.Centre, body.Height) = (Vector3.UnitY, 2);
        if (Physics.Ray(place.Position + new Vector3(0, 0.1f, 0), -Vector3.UnitY, 10000, GameConst.TerrainObjectLayer, out var ground))
            place.Position = place.Position with { Y = ground.Point.Y };

        var walk = model.Add<MoveToTargetPos>();
        walk.speed = group.Speed;
        walk.OnStartPath += _ => model.Get<Animator>()?.Set("bWalk", true);
        walk.StartNav(new Vector3(Chance.Range(isNearer ? -8 : -8.2f, 0.2f), -3.17f, Chance.Range(127f, 131)));
        if (group.HasTalked)
            return;
        group.HasTalked = true;
        Packages.CreateAsync("CommonPack", "HeadUnitInfo", made => LetTalk(model, made as UIComponent, group.Talk));
    }

    static void LetTalk(SceneObject model, UIComponent? bubble, string talk)
    {
        if (bubble == null || !model.IsAlive())
        {
            bubble?.Dispose();
            return;
        }
        var view = bubble.Display!.Object.Add<HeadUnitInfo>();
        view.InitView(model.Transform, bubble);
        view.HideTitle();
        view.uiOffset.Y = -17;
        HeadUnitInfoMgr.Instance.AddTempHeadView(bubble);
        view.StartDelayShowTeamDialog(talk, 2, 2);
    }

    static IEnumerable<int> ModelIds(string names) =>
        names.Split(',', StringSplitOptions.RemoveEmptyEntries).Select(name => int.TryParse(name, out int id) ? id : 0);

    /// <summary>Both texts of the range must exist, though only the first is said.</summary>
    static string? DrawTalk(string range, out int textId)
    {
        textId = 0;
        if (range.Split(',') is not [var from, var to, ..] || !int.TryParse(from, out int first) || !int.TryParse(to, out int last))
            return null;
        textId = Chance.Range(first, last);
        string? talk = TextOf(textId);
        return TextOf(Chance.Range(first, last)) == null ? null : talk;
    }

    static string? TextOf(int id)
    {
        using var row = Tables.Row(id, "ClientTextTemplate");
        return row?.Get<string>("szMsgContent");
    }

    static IEnumerator OnDelayRecruPlayerStory(float waitTime, LuaFunction? func)
    {
        yield return new WaitSeconds(waitTime);
        using (func)
            func?.Call();
        Util.CallMethod("Game.OnEndRecruitStory");
    }
}
