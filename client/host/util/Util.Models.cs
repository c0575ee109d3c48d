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

    /// <summary>When an object is drawn: higher numbers are later. See Material.Queue.</summary>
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

    /// <summary>From 0 to 1, for the bar on the child "ProgressBar".</summary>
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

    /// <summary>What is drawn of a model: its plain meshes, or those with a skeleton when there are no others.</summary>
    static IReadOnlyList<ModelView> ModelsBelow(SceneObject thing) =>
        thing.AllBelow<MeshView>() is { Count: > 0 } plain ? plain : thing.AllBelow<SkinnedView>();
}
