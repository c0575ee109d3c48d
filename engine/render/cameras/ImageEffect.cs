using Engine.Lua;

namespace Engine;

/// <summary>
/// On a camera's object, it changes the finished picture. Effects work one after the other, in the order of the components.
/// Whoever draws nothing into the target leaves it black: pass the picture on with <see cref="Draw.Copy"/> at least.
/// </summary>
[LuaBound]
public abstract class ImageEffect : Component
{
    /// <summary>False leaves the effect out, which saves copying the whole picture.</summary>
    internal virtual bool IsNeeded => true;

    /// <param name="target">Where the changed picture goes; nothing stands for the window.</param>
    [LuaHidden]
    public abstract void OnImage(RenderTexture source, RenderTexture? target);
}
