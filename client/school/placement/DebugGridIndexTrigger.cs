namespace Client;

/// <summary>A trigger for finding faults in scenes: buildings that pass through it are shown see-through.</summary>
[InContent]
public sealed class DebugGridIndexTrigger : Component
{
    public float alpha = 0.25f;
    SceneObject? colliderGo;

    public void ResetAlpha() => SetAlpha(colliderGo, 1);

    protected override void OnEntered(Collider other)
    {
        if (other.Object.Tag != GameConst.BuildUnitTag)
            return;
        colliderGo = other.Object;
        SetAlpha(colliderGo, alpha);
    }

    protected override void OnLeft(Collider other)
    {
        if (other.Object.Tag != GameConst.BuildUnitTag)
            return;
        SetAlpha(other.Object, 1);
        colliderGo = null;
    }

    /// <summary>The component sits on the root, one above the model that was met.</summary>
    static void SetAlpha(SceneObject? model, float alpha) =>
        (model.OrNull()?.Get<BuildSnapUnit>() ?? model.OrNull()?.Transform.Parent?.Object.Get<BuildSnapUnit>())?.ChangeModelAlpha(alpha);
}
