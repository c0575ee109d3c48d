namespace Client;

/// <summary>Always stands as the camera does.</summary>
[InContent]
public sealed class BillBoard : Component
{
    protected override void OnFrame()
    {
        if (Camera.Main is { } camera)
            Transform.Rotation = camera.Transform.Rotation;
    }
}
