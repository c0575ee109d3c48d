namespace Client;

/// <summary>Flies past the waypoints for ever.</summary>
[InContent]
public sealed class FlyCam : Component
{
    public int currentWaypoint;
    public float rotateSpeed = 1, moveSpeed = 10;
    /// <summary>So near it turns to the next one.</summary>
    public float magnitudeMax = 10;

    protected override void OnFrame()
    {
        var points = WaypointCam.waypoints;
        if (points.Length == 0)
            return;
        currentWaypoint = Math.Clamp(currentWaypoint, 0, points.Length - 1);
        if (!points[currentWaypoint].IsAlive())
            return;
        var way = points[currentWaypoint].Position - Transform.Position;
        Transform.Rotation = Maths.BlendRound(Transform.Rotation, Maths.Facing(way), Clock.Delta * rotateSpeed);
        Transform.Position += Transform.Forward * (moveSpeed * Clock.Delta);
        if (way.Length() < magnitudeMax)
            currentWaypoint = (currentWaypoint + 1) % points.Length;
    }
}

/// <summary>Its object and all below are the waypoints.</summary>
[InContent]
public sealed class WaypointCam : Component
{
    public Colour WaypointsColor = new(1, 0, 0);
    public bool draw = true;

    static WaypointCam() => App.OnReset(() => waypoints = []);

    public static Transform[] waypoints { get; private set; } = [];

    protected override void OnCreated() => waypoints = [.. Transform.Walk(inactive: false)];
}
