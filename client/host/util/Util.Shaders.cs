namespace Client;

/// <summary>
/// Models and effects stand in the scene or in windows, which cut off what reaches beyond them. Shaders for windows have a name
/// of their own.
/// </summary>
static partial class Util
{
    const string SceneShader = "SimpleUnlitCutout", WindowShader = "SimpleUnlitCutout_UI", WindowEffect = "-UI";
    const int Equal = 3, Always = 8;

    public static void SetModelSimpleShader(SceneObject? obj, bool isEnableUICut)
    {
        ChangeObjShader(obj, isEnableUICut ? WindowShader : SceneShader);
        if (isEnableUICut)
            ChangeEffectShader(obj, true);
    }

    /// <summary>Gives all but the effects another shader; without a name the one for the scene.</summary>
    [LuaBound]
    public static void ChangeObjShader(SceneObject? obj, string? specShader)
    {
        if (!obj.IsAlive())
            return;
        var shader = LuaHelper.GetResManager()!.LoadShader(string.IsNullOrEmpty(specShader) ? SceneShader : specShader);
        foreach (var view in AllModelsBelow(obj).Where(view => view.Object.Tag != GameConst.FxTag))
            SetShader(view, shader);
    }

    /// <summary>Switches effects between window and scene.</summary>
    [LuaBound]
    public static void ChangeEffectShader(SceneObject? effectObj, bool isEnableUICut)
    {
        if (!effectObj.IsAlive())
            return;
        var views = effectObj.AllBelow<ParticleView>(inactive: true).Cast<Renderer>()
            .Concat(AllModelsBelow(effectObj, inactive: true).Where(view => view.Object.Tag == GameConst.FxTag));
        foreach (var material in views.SelectMany(view => view.Materials))
            ResetEffectShaderParams(material, isEnableUICut);
    }

    /// <summary>Queue and colour stay.</summary>
    public static void ResetEffectShaderParams(Material? tempMat, bool isEnableUICut)
    {
        if (tempMat?.Shader is not { } before)
            return;
        bool isForWindow = before.Name.EndsWith(WindowEffect, StringComparison.Ordinal);
        string name = isEnableUICut == isForWindow ? before.Name : isForWindow ? before.Name.Replace(WindowEffect, "") : before.Name + WindowEffect;
        var (queue, colour, hasColour) = (tempMat.Queue, tempMat.Colour, tempMat.Has("_Color"));
        tempMat.Shader = LuaHelper.GetResManager()!.LoadShader(name.Replace('/', '-'));
        tempMat.Queue = queue;
        if (hasColour && tempMat.Has("_Color"))
            tempMat.Colour = colour;
    }

    /// <summary>Whether a window cuts the model off, whatever its shaders say.</summary>
    /// <param name="isSkeletal2D">Its parts are the direct children.</param>
    [LuaBound]
    public static void ResetCutoutModelParam(SceneObject? obj, bool isCutout, bool isSkeletal2D)
    {
        if (!obj.IsAlive())
            return;
        var views = isSkeletal2D ? FlatParts(obj) : AllModelsBelow(obj);
        foreach (var view in views)
        {
            var values = view.Overrides ??= new Overrides();
            values.Set("Stencil Comparison", isCutout ? Equal : Always);
            values.Set("Stencil Read Mask", isCutout ? 1 : 255);
            values.Set("Stencil ID", isCutout ? 1 : 0);
        }
    }

    /// <summary>Tints all models of an object.</summary>
    /// <param name="ignoreTag">Whoever has it keeps his colour; nobody when empty.</param>
    [LuaBound]
    public static void ChangeModelColor(SceneObject? go, Colour color, string? ignoreTag)
    {
        foreach (var view in go.IsAlive() ? AllModelsBelow(go) : [])
        {
            if ((string.IsNullOrEmpty(ignoreTag) || view.Object.Tag != ignoreTag) && view.Materials is [var material, ..])
                material.Colour = color;
        }
    }

    /// <summary>Puts an object on a layer; an unknown name changes nothing.</summary>
    [LuaBound]
    public static void ChangeModelLayer(SceneObject? go, string layerName, bool isIncludeChild)
    {
        int layer = Layers.Number(layerName);
        if (!go.IsAlive() || layer < 0)
            return;
        go.Layer = layer;
        foreach (var below in isIncludeChild ? go.Transform.Walk() : [])
            below.Object.Layer = layer;
    }

    /// <summary>Shows the part "shadow" of an object.</summary>
    [LuaBound]
    public static void ShowGoSimpleShadow(SceneObject? go)
    {
        if (go.IsAlive())
            FindChild(go, "shadow", true)?.Object.SetActive(true);
    }

    internal static void SetShader(ModelView view, Shader? shader)
    {
        foreach (var material in view.Materials)
            (material.Shader, material.Queue, material.Colour) = (shader, ModelQueue, Colour.White);
    }

    internal static IEnumerable<ModelView> FlatParts(SceneObject obj)
    {
        for (int i = 0; i < obj.Transform.ChildCount; i++)
        {
            if (obj.Transform.Child(i).Object.Get<MeshView>() is { Originals.Count: > 0 } view)
                yield return view;
        }
    }

    /// <summary>Plain meshes first, then those with a skeleton. "Active" is judged from the object downwards.</summary>
    static IEnumerable<ModelView> AllModelsBelow(SceneObject thing, bool inactive = false) =>
        thing.AllBelow<MeshView>(inactive).Cast<ModelView>().Concat(thing.AllBelow<SkinnedView>(inactive));
}
