namespace Client;

static partial class GameUtil
{
    static GameUtil() => App.OnReset(() => LoadShader = null);

    /// <summary>Finds shaders by name, from the time when their bundle has been loaded.</summary>
    public static Func<string, Shader?>? LoadShader { get; set; }

    public static Shader? FindShader(string name)
    {
        if (LoadShader != null)
            return LoadShader(name);
        LogUtil.LogError("GameUtil.FindShader--->加载着色器的委托还未绑定就被调用了：" + name);
        return null;
    }
}
