namespace Client;

/// <summary>Follows a way and steers round others that do the same. Only objects of the content carry it.</summary>
[InContent]
public sealed class QVRVOAgent : Component
{
    const float SlowestTurn = 0.01f, Turning = 5, ProbeStep = 0.6f;

    /// <summary>How the model lies when it moves in an upright plane.</summary>
    static readonly Quaternion Upright = Angles.ToRotation(new Vector3(-90, 180, 0));

    [LayerNames]
    public int groundMask;
    /// <summary>A point that is nearer counts as passed.</summary>
    public float moveNextDistance = 1;
    /// <summary>So long before the end it begins to slow down.</summary>
    public float slowdownDistance = 1;
    public float maxSpeed = 10;

    Avoider m_rvoController = null!;
    PathSeeker m_seeker = null!;
    Vector3 m_targetPos;
    int curWayPoint;
    List<Vector3>? vectorPathList;

    public void StartNav(Vector3 target)
    {
        m_targetPos = target;
        RecalculatePath();
    }

    public void RecalculatePath()
    {
        EnsureStarted();
        m_seeker.StartPath(Transform.Position, m_targetPos).Completed += OnPathComplete;
    }

    protected override void OnFirstFrame() => (m_rvoController, m_seeker) = (Object.GetOrAdd<Avoider>(), Object.GetOrAdd<PathSeeker>());

    protected override void OnFrame()
    {
        var place = Transform.Position;
        if (vectorPathList != null)
            SteerAlong(vectorPathList, place);
        else
            m_rvoController.SetTarget(place, maxSpeed, maxSpeed);
        var movement = m_rvoController.MovementOf(place, Clock.Delta);
        place += movement;
        if (Clock.Delta > 0 && movement.Length() / Clock.Delta > SlowestTurn)
            Face(movement);
        if (!m_rvoController.IsUpright && Physics.Ray(place + Vector3.UnitY, -Vector3.UnitY, 2, groundMask, out var ground))
            place.Y = ground.Point.Y;
        Transform.Position = place;
    }

    void OnPathComplete(WalkPath path)
    {
        (curWayPoint, vectorPathList) = (0, path.HasError || path.Points.Count == 0 ? null : path.Points);
        if (vectorPathList == null || moveNextDistance <= 0)
            return;
        // it has gone on while the way was looked for
        var place = Transform.Position;
        var from = path.From with { Y = place.Y };
        float gone = Vector3.Distance(from, place);
        for (float along = 0; along <= gone; along += ProbeStep * moveNextDistance)
            PassPoints(vectorPathList, Maths.Towards(from, place, along));
    }

    void PassPoints(List<Vector3> way, Vector3 place)
    {
        while (curWayPoint < way.Count - 1 && (curWayPoint == 0 || Flat(place, way[curWayPoint]) < moveNextDistance))
            curWayPoint++;
    }

    void SteerAlong(List<Vector3> way, Vector3 place)
    {
        PassPoints(way, place);
        Vector3 from = way[Math.Max(curWayPoint - 1, 0)], to = way[curWayPoint];
        var aim = Maths.ExitOfCircle(from, to, place, moveNextDistance) ?? to;
        float left = Flat(place, aim) + Flat(aim, to);
        for (int i = curWayPoint + 1; i < way.Count; i++)
            left += Flat(way[i - 1], way[i]);
        float speed = slowdownDistance > 0 ? maxSpeed * Math.Clamp(left / slowdownDistance, 0, 1) : maxSpeed;
        m_rvoController.SetTarget(place + (aim - place).Unit() * left, speed, maxSpeed);
    }

    void Face(Vector3 movement)
    {
        var wanted = Maths.Facing(movement, m_rvoController.Up);
        if (m_rvoController.IsUpright)
            wanted *= Upright;
        Transform.Rotation = Maths.BlendRound(Transform.Rotation, wanted, Clock.Delta * Turning);
    }

    float Flat(Vector3 from, Vector3 to) =>
        Vector2.Distance(m_rvoController.ToPlane(from, out _), m_rvoController.ToPlane(to, out _));
}
