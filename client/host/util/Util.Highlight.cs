namespace Client;

static partial class Util
{
    /// <param name="mode">0 switches the outline off, 1 lets it flash, 2 shows it in one colour.</param>
    [LuaBound]
    public static void AddHighlighter(SceneObject thing, int mode)
    {
        if (mode is >= 0 and <= 2 && thing.Get<Highlight>() is { } highlight)
            (highlight.IsFlashing, highlight.IsConstant) = (mode == 1, mode == 2);
    }

    /// <summary>Gives an object an outline, unless it has one.</summary>
    [LuaBound]
    public static void AddHighlighter(SceneObject? thing, LuaTable parameters)
    {
        if (!thing.IsAlive() || thing.Get<Highlight>() != null)
            return;
        using (parameters)
        {
            var highlight = thing.Add<Highlight>();
            highlight.IsFlashing = Flag("tween");
            highlight.IsConstant = !highlight.IsFlashing;
            if (highlight.IsFlashing)
            {
                (highlight.FlashFrom, highlight.FlashTo) = (ReadColour("rgba"), ReadColour("rgba2"));
                (highlight.FlashDuration, highlight.FlashDelay) = (Number("tweenDuration"), Number("tweenDelay"));
                (highlight.FlashLoop, highlight.FlashEasing) = (Whole("tweenLoop"), Whole("tweenEasing"));
                (highlight.FlashReverses, highlight.FlashInRealTime) = (Flag("tweenReverse"), Flag("tweenUseUnscaledTime"));
                highlight.FlashCount = Whole("tweenRepeatCount");
            }
            else
            {
                (highlight.ConstantColour, highlight.ConstantEasing) = (ReadColour("rgba"), Whole("constantEasing"));
                (highlight.FadeInTime, highlight.FadeOutTime) = (Number("constantFadeInTime"), Number("constantFadeOutTime"));
                highlight.ConstantInRealTime = Flag("constantUseUnscaledTime");
            }
            if (CameraOf(Flag("isUI")) is not { } camera)
                return;
            var view = camera.GetOrAdd<HighlightView>();
            (view.FillAlpha, view.Iterations, view.BlurDirections) = (Number("fillAlpha"), Whole("iterations"), Whole("blurDirections"));
            (view.BlurMinSpread, view.BlurSpread, view.BlurIntensity) = (Number("blurMinSpread"), Number("blurSpread"), Number("blurIntensity"));
        }

        bool Flag(string key) => parameters[key] is true;

        float Number(string key) => parameters[key] is double number ? (float)number : 0;

        int Whole(string key) => (int)MathF.Round(Number(key));

        Colour ReadColour(string key) => ReadHtmlColour(parameters[key] as string ?? "");
    }

    /// <summary>Takes the outline off an object, if one is given, and the view that drew it off the camera.</summary>
    [LuaBound]
    public static void RemoveHighlighter(SceneObject? thing, bool isUI)
    {
        thing.OrNull()?.Get<Highlight>()?.DestroyNow();
        CameraOf(isUI)?.Get<HighlightView>()?.DestroyNow();
    }

    static SceneObject? CameraOf(bool isUI) => isUI ? Stage.Current.Camera.Object : Camera.Main?.Object;

    /// <summary>#rgb, #rgba, #rrggbb, #rrggbbaa or the name of a colour; anything else is no colour at all.</summary>
    static Colour ReadHtmlColour(string text)
    {
        if (text is ['#', ..] and { Length: 4 or 5 })
            text = "#" + string.Concat(text.Skip(1).Select(digit => new string(digit, 2)));
        if (Colour32.TryParse(text, out var colour))
            return colour;
        var named = System.Drawing.Color.FromName(text.Replace("grey", "gray", StringComparison.OrdinalIgnoreCase));
        return named.IsKnownColor ? new Colour32(named.R, named.G, named.B) : Colour.Clear;
    }
}
