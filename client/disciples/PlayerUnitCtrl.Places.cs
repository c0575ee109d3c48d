namespace Client;

// Where he stands.
public sealed partial class PlayerUnitCtrl
{
    const float TurnSpeed = 400, AboveTrees = 8;

    static bool IsInMainScene => Scene.sceneID == GameConst.MainSceneID;

    /// <summary>Whether an activity takes place in this scene.</summary>
    static bool IsInTargetScene(E_AIType aiType) => aiType < E_AIType.SpecAI
        ? IsInMainScene
        : Util.CallMethod("PlayerAIManager.IsAITargetScene", (sbyte)aiType) is [true, ..];

    Vector3 PlaceOf(E_AIType aiType) => aiType switch
    {
        E_AIType.Healing => Minds.GetHealCenterPoint(Object),
        E_AIType.DaZuo => QVAIUtil.GetRandomDaZuoPos(),
        >= E_AIType.SpecAI when IsInTargetScene(aiType)
            && Util.CallMethod("PlayerAIManager.GetTargetInitSpawnPos", (sbyte)aiType) is [double x, double y, double z, ..] =>
            new Vector3((float)x, (float)y, (float)z),
        _ => QVAIUtil.GetTargetInitSpawnPos(aiType),
    };

    /// <summary>Where a doorman goes who serves a building.</summary>
    static BUILDING_NAME_ID GateOf(uint served) => (BUILDING_NAME_ID)served switch
    {
        BUILDING_NAME_ID.BN_BAIJITANG => BUILDING_NAME_ID.BN_LIANQIFANG,
        BUILDING_NAME_ID.BN_LINGYUNDIAN => BUILDING_NAME_ID.BN_LINGSHIKUANG,
        BUILDING_NAME_ID.BN_FARM => BUILDING_NAME_ID.BN_BAICAOLU,
        _ => BUILDING_NAME_ID.BN_LINGYUNDIAN,
    };

    /// <summary>Places count within the group of all disciples, which is put away while another school is visited.</summary>
    void PutAt(Vector3 place)
    {
        if (CacheTransform is not { } me)
            return;
        var group = People.Instance.Group.Transform;
        me.Position = me.IsBelow(group) ? group.ToWorld(place) : place;
    }

    void PutOnGround(Vector3 place)
    {
        PutAt(place);
        if (CacheTransform is { } me)
            me.Position = OnGround(me.Position);
    }

    static Vector3 OnGround(Vector3 place) =>
        Physics.Ray(place + new Vector3(0, 10, 0), -Vector3.UnitY, 100000, GameConst.GroundLayer, out var ground) ? ground.Point : place;

    /// <summary>Above the trees, wherever the ground is.</summary>
    void PutInSky(Vector3 place)
    {
        PutAt(place);
        if (CacheTransform is { } me && Physics.Ray(me.Position with { Y = me.Position.Y + 100 }, -Vector3.UnitY, 200, GameConst.GroundLayer, out var ground)
            && me.Position.Y < ground.Point.Y + AboveTrees)
            me.Position = ground.Point + new Vector3(0, AboveTrees, 0);
    }

    /// <summary>Turns to somebody, as people do: not at once, and without leaning over.</summary>
    void TurnTo(Vector3 point)
    {
        if (CacheTransform is { } me && (point - me.Position) with { Y = 0 } is { } way && way.Length() > 0.1f)
            StartRoutine(Turn(me, Angles.FromRotation(Maths.Facing(way)).Y));
    }

    System.Collections.IEnumerator Turn(Transform me, float yaw)
    {
        while (me.IsAlive() && BehaviourTreeOwner is not { IsRunning: true } && me.Euler.Y != yaw)
        {
            me.Euler = new Vector3(0, Angles.Towards(me.Euler.Y, yaw, TurnSpeed * Clock.Delta), 0);
            yield return null;
        }
    }
}
