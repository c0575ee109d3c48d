namespace Client;

static partial class Util
{
    const int ModelQueue = 3000;

    /// <summary>Greys a model out, or gives it its usual materials. An empty name takes the usual shader for each.</summary>
    [LuaBound]
    public static void SetSceneObjectGray(SceneObject thing, bool gray, string? shaderName)
    {
        string name = !string.IsNullOrEmpty(shaderName) ? shaderName : gray ? "RoleGray" : "SimpleUnlitTransparent";
        var shader = LuaHelper.GetResManager()?.LoadShader(name);
        foreach (var material in ModelsBelow(thing).Where(model => model.Object.Tag != GameConst.FxTag).SelectMany(model => model.Materials))
        {
            material.Shader = shader;
            if (!gray)
                material.Colour = Colour.White;
            material.Queue = ModelQueue;
        }
    }

    /// <param name="ignoreTag">Objects with this tag keep their place in the order; none when empty.</param>
    [LuaBound]
    public static void ChangeGoRenderQue(SceneObject thing, int queue, string? ignoreTag)
    {
        if (thing.Get<MeshView>() is { } own)
        {
            foreach (var material in own.Materials)
                material.Queue = queue;
            return;
        }
        foreach (var model in ModelsBelow(thing))
        {
            if ((string.IsNullOrEmpty(ignoreTag) || model.Object.Tag != ignoreTag) && model.Materials is [var first, ..])
                first.Queue = queue;
        }
    }

    [LuaBound]
    public static void SetHealthBarValue(SceneObject thing, float value) => Child(thing, "ProgressBar")!.Get<HealthBar>()!.Value = value;

    /// <summary>Starts all particles below anew, so that the first ones can be seen at once.</summary>
    [LuaBound]
    public static void PlayParticle(SceneObject? thing)
    {
        foreach (var particles in thing.OrNull()?.AllBelow<ParticleView>(inactive: true) ?? [])
        {
            particles.Object.SetActive(true);
            particles.Clear();
            particles.Advance(particles.Duration);
            particles.Play();
        }
    }

    /// <summary>Puts all models of the school's buildings but one on a layer, so that the layout editor can tell them apart.</summary>
    public static void ChangeAllBuildGoLayer(string layerName, Transform? ignored)
    {
        int layer = Layers.Number(layerName);
        var group = LuaHelper.GetObjectManager()!.GetBuildingGoGroup().Transform;
        for (int i = 0; i < group.ChildCount; i++)
        {
            var building = group.Child(i);
            if (building == ignored || building.ChildCount == 0)
                continue;
            var model = building.Child(0);
            model.Object.Layer = layer;
            var extra = building.Name.StartsWith("LockUnopenArea", StringComparison.Ordinal) ? GameUtil.FindChild(model, "open_area_collider", true)
                : building.Name.StartsWith("build_outdoor_article_034", StringComparison.Ordinal) && model.ChildCount > 0 ? model.Child(0)
                : null;
            if (extra != null)
                extra.Object.Layer = layer;
        }
    }

    /// <summary>What is drawn of a model: its plain meshes, or those with a skeleton when there are no others.</summary>
    static IReadOnlyList<ModelView> ModelsBelow(SceneObject thing) =>
        thing.AllBelow<MeshView>() is { Count: > 0 } plain ? plain : thing.AllBelow<SkinnedView>();
}
