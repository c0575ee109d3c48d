using System.Globalization;

namespace Client;

/// <summary>One number: pops up over a unit, drifts off with it and fades, all within 0.7 s.</summary>
public sealed class DamageTextCom : UIComponent
{
    const float OFFSET_ADDITION = 2.2f, PopScale = 1.5f, SymbolGap = 2;

    static readonly Vector2 JITTER_FACTOR = new(30);

    readonly UILoader _symbolLoader = new() { AutoSize = true };
    readonly UIText _numberText = new()
    {
        UseMarkup = true, AutoSize = AutoSize.Both, Format = new TextFormat { Bold = true, OutlineWidth = 1, OutlineColour = Colour32.Black },
    };
    // made once: a great blow shows fifty numbers in one frame
    readonly Action<Vector3> place;
    readonly Action finish;
    Transform? _owner;

    public DamageTextCom()
    {
        (place, finish) = (Place, Finish);
        Touchable = false;
        Add(_symbolLoader);
        Add(_numberText);
    }

    public void SetHurt(Transform owner, E_DamageType damageType, long hurt, E_ObjectType objectType)
    {
        _owner = owner;
        _numberText.Text = TextOf(damageType, hurt, objectType);
        TakeSizeOfContent();
        (Alpha, Visible, Scale) = (1, true, new Vector2(PopScale));
        Place(Vector3.Zero);
        ScaleTo(Vector2.One, 0.3f, Ease.BackInOut);
        Fade(0, 0.4f, 0.3f);
        var end = Chance.InDisc() * JITTER_FACTOR;
        var tween = Tween.Vector3(static () => Vector3.Zero, place, 2 * new Vector3(MathF.Truncate(end.X), MathF.Truncate(end.Y), 0), 0.6f);
        (tween.Delay, tween.Ease, tween.Target, tween.Completed) = (0.1f, Ease.Linear, this, finish);
    }

    /// <summary>Gives the number back before its time.</summary>
    public void Cancel()
    {
        Tween.KillAll(this);
        Finish();
    }

    void Finish()
    {
        (_owner, Visible) = (null, false);
        DamageTextMgr.Instance.ReturnComponent(this);
    }

    void Place(Vector3 offset)
    {
        if (!_owner.IsAlive())
            Cancel();
        else if (CameraController.Instance?.camera is { } camera)
            HeadPlacement.Put(this, camera, _owner.Position + new Vector3(0, OFFSET_ADDITION, 0),
                new Vector3(offset.X - Width * Scale.X / 2, offset.Y - Height, 0));
    }

    void TakeSizeOfContent()
    {
        float symbol = _symbolLoader.Texture == null ? 0 : _symbolLoader.Width + SymbolGap;
        Size = new Vector2(symbol + _numberText.Width, MathF.Max(_symbolLoader.Height, _numberText.Height));
        _symbolLoader.Y = (Height - _symbolLoader.Height) / 2;
        _numberText.Position = new Vector3(symbol, (Height - _numberText.Height) / 2, 0);
    }

    static string TextOf(E_DamageType damageType, long hurt, E_ObjectType objectType) => damageType switch
    {
        E_DamageType.Attack when objectType == E_ObjectType.Player => $"[color=#fda32b][size=30]{Format(hurt)}[/size][/color]",
        E_DamageType.Attack => $"[color=#ff0103][size=30]{Format(hurt)}[/size][/color]",
        E_DamageType.Knock => $"[color=#f3f399][size=45]暴击{Format(hurt)}[/size][/color]",
        E_DamageType.Dodge => "[color=#5bf849][size=45]闪避[/size][/color]",
        E_DamageType.Auxiliary => $"[color=#5bf849][size=30]+{Format(hurt)}[/size][/color]",
        _ => $"[color=#f7fea0,#f8c60b][size=30]{Plain(hurt)}[/size][/color]",
    };

    static string Format(long hurt) => GameConst.isFormatDamage && Util.CallMethod("GameUtils.GetDamageNumFormat", hurt) is [{ } text, ..]
        ? Convert.ToString(text, CultureInfo.InvariantCulture)!
        : Plain(hurt);

    static string Plain(long hurt) => hurt.ToString(CultureInfo.InvariantCulture);
}
