namespace Client;

// Entries for scripts: copies of models and effects, which belong to the receiver. The function is called once, and let go of uncalled
// when there is nothing to hand over.
public sealed partial class ObjectManager
{
    /// <summary>A disciple or creature for a window, with what it owns and on its mount, if it has any.</summary>
    /// <param name="func">Gets the model, which is still switched off, and the mount.</param>
    public void LoadUIModelAsync(int modelID, string? uuid, int mountId, LuaFunction? func, bool isEnableUICut) =>
        WindowModels.LoadUIModelAsync(modelID, uuid, mountId, func, isEnableUICut);

    public void LoadUIModelAsync(string resName, LuaFunction? func, bool isEnableUICut) => WindowModels.LoadUIModelAsync(resName, func, isEnableUICut);

    /// <summary>At once.</summary>
    public void LoadUIModel(int modelID, LuaFunction? func, bool isEnableUICut) => WindowModels.LoadUIModel(modelID, func, isEnableUICut);

    /// <summary>Loads a building to show in a window. The function gets it, or nothing.</summary>
    public void LoadUIBuildModel(int modelID, LuaFunction? func, bool isEnableUICut) => WindowModels.LoadUIBuildModel(modelID, func, isEnableUICut);

    /// <summary>A figure of flat parts.</summary>
    /// <param name="isEnabelCut">Kept for the scripts: such a figure is never cut off until <see cref="Util.ResetCutoutModelParam"/> says so.</param>
    public void LoadSkeletonAnimation(string name, LuaFunction? func, bool isAsync, bool isEnabelCut) =>
        WindowModels.LoadSkeletonAnimation(name, func, isAsync);

    /// <summary>Loads an effect to show in a window. The function gets it, or nothing.</summary>
    public void LoadUIEffect(string effectName, LuaFunction? func) => WindowModels.LoadUIEffect(effectName, func);

    /// <summary>Loads an effect for the scene. The function gets it, or nothing.</summary>
    public void LoadEffect(string effectName, LuaFunction? func) => WindowModels.LoadEffect(effectName, func);

    /// <summary>A model as it is.</summary>
    /// <param name="paramName">A parameter of the model's animator, or nothing.</param>
    public void LoadPureModel(int modelID, LuaFunction? func, string? paramName, object? animParam) =>
        WindowModels.LoadPureModel(modelID, func, paramName, animParam);
}
