namespace Client;

/// <summary>Turns to the camera once, when it is switched on.</summary>
[InContent]
public sealed class LookAtCamera : Component
{
    protected override void OnEnabled()
    {
        if (Camera.Main is { } camera)
            Transform.LookAt(camera.Transform.Position with { Y = Transform.Position.Y });
    }
}
