using Tests.Interface;
using Tests.Trees;

namespace Tests.Disciples;

/// <summary>Does something for a while and then calls a method of the unit.</summary>
[InContent]
public sealed class Errand : ActionTask<Transform>
{
    public Param<float> seconds = new(1);
    public Param<string> then = new("");

    protected override void OnTick()
    {
        if (Elapsed < seconds.Value)
            return;
        End(true);
        if (then.Value is { Length: > 0 } method)
            Agent.Object.Send(method);
    }
}

/// <summary>A school in which disciples have a model and trees that take a second, without what must be loaded for them.</summary>
public abstract class DiscipleTest : HeadTest
{
    protected DiscipleTest()
    {
        ContentTypes.Add(typeof(DiscipleTest).Assembly);
        Script("""
            for _, name in ipairs { 'GetSequeExcuteAI', 'IsHasRiskItem', 'ExcuteAI', 'ReqExperRisk', 'GoToTargetScene', 'IsCanGoToRiskByUuid' } do
              Answer('PlayerAIManager.' .. name)
            end
            for _, name in ipairs { 'OnReqCoatardAIInfo', 'OnReqCreateBattleTeam', 'OnReqDeleteTeamId' } do Answer('Game.' .. name) end
            Answer('CoatardManager.OnRemoveBattlearrayDetail')
            Answer('CoatardManager.CheckCoatardNeedList')
            Answer('PlayerAIManager.GetWayWardRandomDialog', function() return 'lost' end)
            Answer('PlayerAIManager.IsCanGoToRiskByUuid', function() return 301, 11 end)
            tables.ClientModelTemplate = {}
            tables.BuildingTemplate = {}
            tables.SceneTemplate = { [301] = { nSceneType = 6, iTime = 60, iUndergoTime = 600 }, [101] = { nSceneType = 1 } }
            for row = 115, 118 do tables.ServerParameter[row] = { szValue = '6,5000,0,0;3,5000,0,30' } end
            """);
        Scene.sceneID = GameConst.MainSceneID;
    }

    protected static PlayerDataMgr Store => PlayerDataMgr.Instance;

    /// <summary>Somebody whom the server has just sent.</summary>
    protected static PlayerUnitCtrl Arrive(string uid, E_AIType activity, Action<PlayerData>? change = null)
    {
        var record = new PlayerData
        {
            uid = uid, name = uid, level = 20, strength = 30, aiType = activity, curSceneId = GameConst.MainSceneID, isInitOnline = true,
        };
        change?.Invoke(record);
        Store.AddData(uid, record);
        var objects = LuaHelper.GetObjectManager()!;
        var root = new SceneObject(uid, objects.GetPlayerGoGroup().Transform);
        var model = new SceneObject("Model", root.Transform);
        model.Add<Animator>();
        new SceneObject("HeadPoint", model.Transform).Transform.LocalPosition = new Vector3(0, 2, 0);
        objects.GetPlayerGos()[uid] = root;

        var unit = root.Add<PlayerUnitCtrl>();
        unit.PlayerUnitData = record;
        var owner = root.Add<TreeOwner>();
        foreach (var type in new[] { E_AIType.Ramble, E_AIType.Dancing, E_AIType.PlaySword, E_AIType.BuyWeapon, E_AIType.JoinTeam, E_AIType.ExperRisk })
        {
            owner.Tree = TreeFile.Read("Errand then=OnExcuteAIEnd", QVAIUtil.GetAIResName(type));
            owner.CacheCurBehaviour();
        }
        unit.InitAITree(owner);
        unit.CheckAI(true);
        return unit;
    }
}
