namespace Client;

/// <summary>Lets scripts move a value from a start to an end. Their functions are let go of when the tween has ended.</summary>
[LuaBound]
public static class TweenUtils
{
    /// <summary>Begins to move a number, and tells the function each value.</summary>
    /// <param name="duration">In seconds.</param>
    public static Tween TweenFloat(float start, float end, float duration, LuaFunction OnUpdate)
    {
        var tween = Tween.Float(() => start, value => OnUpdate.Begin().With(value).Run(), end, duration);
        tween.Ease = Ease.Linear;
        return ReleaseAfter(tween, OnUpdate);
    }

    /// <summary>Begins to move two numbers, and tells the function each value.</summary>
    public static Tween TweenVector2(Vector2 start, Vector2 end, float duration, LuaFunction OnUpdate) =>
        ReleaseAfter(Tween.Vector2(() => start, value => OnUpdate.Begin().With(value).Run(), end, duration), OnUpdate);

    /// <summary>Begins to move three numbers, and tells the function each value.</summary>
    public static Tween TweenVector3(Vector3 start, Vector3 end, float duration, LuaFunction OnUpdate) =>
        ReleaseAfter(Tween.Vector3(() => start, value => OnUpdate.Begin().With(value).Run(), end, duration), OnUpdate);

    public static void SetEase(Tween tween, Ease ease) => tween.Ease = ease;

    /// <summary>Called once at the end.</summary>
    /// <param name="self">Given to the function.</param>
    public static void OnComplete(Tween tween, LuaFunction func) => Complete(tween, func, null, () => func.Call());

    public static void OnComplete(Tween tween, LuaFunction func, object self) => Complete(tween, func, self as LuaTable, () => func.Call(self));

    /// <summary>Seconds before it begins.</summary>
    public static void SetDelay(Tween tween, float delay) => tween.Delay = delay;

    /// <summary>How often it runs in all; −1 for ever.</summary>
    /// <param name="yoyo">Every second run goes back.</param>
    public static void SetLoops(Tween tween, int loops) => SetLoops(tween, loops, false);

    public static void SetLoops(Tween tween, int loops, bool yoyo) => (tween.Loops, tween.BackAndForth) = (loops, yoyo);

    /// <summary>The scene object by which Kill finds it.</summary>
    public static void SetTarget(Tween tween, object target) => tween.Target = target;

    public static void Kill(Tween tween) => tween.Kill();

    /// <summary>Ends whatever moves the scene object of an element.</summary>
    public static void Kill(UIElement obj)
    {
        if (obj.Display is { } display)
            Tween.KillAll(display.Object);
    }

    /// <summary>For tweens of one number.</summary>
    public static void ChangeEndValue(Tween tween, float endValue) => tween.End = new Vector3(endValue, 0, 0);

    public static bool IsTweening(Tween? tween) => tween?.IsPlaying == true;

    public static void Pause(Tween? tween) => tween?.Pause();

    public static void Play(Tween? tween) => tween?.Play();

    static Tween ReleaseAfter(Tween tween, LuaFunction update)
    {
        tween.Completed = update.Dispose;
        return tween;
    }

    static void Complete(Tween tween, LuaFunction func, LuaTable? self, Action call) => tween.Completed = () =>
    {
        tween.Kill();
        using (self)
        using (func)
            call();
    };
}
