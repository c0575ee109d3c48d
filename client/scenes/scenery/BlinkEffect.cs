namespace Client;

/// <summary>
/// On a camera, it closes the player's eyes and opens them again. Closing runs the clock backwards along the curve of opening.
/// </summary>
public sealed class BlinkEffect : ImageEffect
{
    public enum State { FadingIn, FadingOut, WaitingForFadeOut, Idle }

    /// <summary>How soft the edge of the lids is, and how round they are; 0 for straight ones.</summary>
    public float smoothness = 0.96f, curvature = 1;

    /// <summary>How far the eyes are closed.</summary>
    public float time;

    /// <summary>Seconds with closed eyes.</summary>
    public float fadeOutDelay;

    public float fadeInTime = 1, fadeOutTime = 1;
    public Curve fadeInCurve = new((0, 0), (0.0459f, 1)), fadeOutCurve = new((0, 1), (0.829f, 0));

    /// <summary>How often they close and open after the first time.</summary>
    public int loopCnt;

    public State state { get; private set; } = State.Idle;

    /// <summary>Of the host, each called once.</summary>
    public Action? onFadeInComplete, onFadeOutComplete;

    /// <summary>Of the scripts, called each time; they are let go of with the effect.</summary>
    public LuaFunction? onFadeInCompleteFunc, onFadeOutCompleteFunc;

    Material? material, materialCurved;
    float localTime;
    bool inAndOut = true;

    public void Blink(Action? onComplete, Action? onFadeInComplete, bool isReverse, float _fadeOutTime, float _fadeInTime, float _localTime)
    {
        (onFadeOutComplete, this.onFadeInComplete) = (onComplete, onFadeInComplete);
        (inAndOut, time, localTime) = (true, isReverse ? 1 : 0, _localTime);
        fadeInTime = _fadeInTime == -1 ? 0 : _fadeInTime;
        fadeOutTime = _fadeOutTime == -1 ? fadeOutCurve.LastTime : _fadeOutTime;
        state = isReverse ? State.FadingOut : State.FadingIn;
    }

    /// <summary>Closes the eyes and leaves them so.</summary>
    public void FadeIn(Action? onComplete)
    {
        (onFadeInComplete, onFadeOutComplete) = (onComplete, null);
        (inAndOut, time, localTime, fadeInTime) = (false, 0, 0, fadeInCurve.LastTime);
        state = State.FadingIn;
    }

    public void FadeOut(Action? onComplete)
    {
        (onFadeInComplete, onFadeOutComplete) = (null, onComplete);
        (inAndOut, time, localTime, fadeOutTime) = (false, 1, 0, fadeOutCurve.LastTime);
        state = State.FadingOut;
    }

    public void SetFadeInCurveTime(float _time) => MoveEnd(fadeInCurve, _time, 1);

    public void SetFadeOutCurveTime(float _time) => MoveEnd(fadeOutCurve, _time, 0);

    public void DestroyEvent()
    {
        onFadeInComplete = onFadeOutComplete = null;
        onFadeInCompleteFunc?.Dispose();
        onFadeOutCompleteFunc?.Dispose();
        onFadeInCompleteFunc = onFadeOutCompleteFunc = null;
    }

    [LuaHidden]
    public override void OnImage(RenderTexture source, RenderTexture? target)
    {
        bool isStraight = MathF.Abs(curvature) < 1e-5f;
        var lids = isStraight ? material : materialCurved;
        if (!isStraight)
            lids?.Set("_Curvature", curvature * 0.297f);
        lids?.Set("_LocalTime", time - 0.3f);
        lids?.Set("_Smoothness", smoothness * -75.2f + 80);
        Draw.Copy(source, target, lids);
    }

    protected override void OnCreated() => (material, materialCurved) = (Load("Blink Straight"), Load("Blink Curved"));

    protected override void OnFrame()
    {
        switch (state)
        {
            case State.WaitingForFadeOut:
                localTime += Clock.Delta;
                if (localTime > fadeOutDelay)
                    (localTime, state) = (0, State.FadingOut);
                break;
            case State.FadingOut:
                localTime += Clock.Delta;
                time = fadeOutCurve.At(localTime);
                if (localTime > fadeOutTime)
                    EndOpening();
                break;
            case State.FadingIn:
                localTime -= Clock.Delta;
                time = fadeOutCurve.At(localTime);
                if (localTime <= fadeInTime)
                    EndClosing();
                break;
        }
    }

    protected override void OnDestroyed()
    {
        DestroyEvent();
        material?.DestroyNow();
        materialCurved?.DestroyNow();
    }

    void EndClosing()
    {
        state = !inAndOut ? State.Idle : fadeOutDelay == 0 ? State.FadingOut : State.WaitingForFadeOut;
        Tell(ref onFadeInComplete, onFadeInCompleteFunc);
    }

    void EndOpening()
    {
        // first, so that whoever is told may begin another blink
        if (loopCnt >= 1)
            (loopCnt, state) = (loopCnt - 1, State.FadingIn);
        else
            (time, localTime, state) = (0, 0, State.Idle);
        Tell(ref onFadeOutComplete, onFadeOutCompleteFunc);
    }

    static void Tell(ref Action? once, LuaFunction? always)
    {
        var called = once;
        once = null;
        called?.Invoke();
        always?.Call();
    }

    static void MoveEnd(Curve curve, float time, float value)
    {
        curve.RemoveKey(curve.Count - 1);
        curve.AddKey(time, value);
    }

    /// <summary>Without its shader the picture stays as it is.</summary>
    static Material? Load(string shader) => LuaHelper.GetResManager()?.LoadShader(shader) is { } found ? new Material(found) : null;
}
