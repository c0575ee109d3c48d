namespace Client;

/// <summary>Copies of models for whoever asks: they belong to the receiver.</summary>
public sealed partial class ObjectManager
{
    /// <param name="callback">Not called when the model cannot be had.</param>
    /// <param name="paramName">A parameter of the model's animator, or nothing.</param>
    [LuaHidden]
    public void LoadPureModel(int modelID, Action<SceneObject> callback, string? paramName, object? animParam) =>
        LoadPureModel(modelID, callback, paramName, animParam, null);

    public void LoadPureModel(int modelID, LuaFunction? func, string? paramName, object? animParam) =>
        LoadPureModel(modelID, model => func?.Call(model), paramName, animParam, () => func?.Dispose());

    static void LoadPureModel(int modelID, Action<SceneObject> callback, string? paramName, object? animParam, Action? ended)
    {
        if (ModelRow.Find(modelID) is not { } look)
        {
            LogUtil.LogError("模型表找不到该模型ID：" + modelID);
            ended?.Invoke();
            return;
        }
        ModelLoad.Start(look.Name, static () => true, model =>
        {
            GameUtil.PlayAnim(model.Get<Animator>(), paramName ?? "", animParam);
            callback(model);
        }, ended: ended);
    }
}
