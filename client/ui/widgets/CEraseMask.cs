namespace Client;

/// <summary>
/// A card to scratch: the picture of an element is copied, and the player rubs the copy away with a square brush. Once enough
/// of it is gone, the rest fades.
/// </summary>
[LuaBound]
public sealed class CEraseMask
{
    const float CheckSeconds = 0.2f, FadeSeconds = 0.5f;
    const int MostSegments = 10;

    /// <summary>In pixels of the picture.</summary>
    [LuaBound] public int brushSize = 15;
    /// <summary>How much must be gone.</summary>
    [LuaBound] public int completePercent = 100;
    /// <summary>Shorter moves of the pointer are put off.</summary>
    [LuaBound] public float distance = 1;
    /// <summary>How long a straight piece of a stroke is.</summary>
    [LuaBound] public float radius = 4;
    /// <summary>Called when the player begins to scratch, and when enough is gone.</summary>
    [LuaBound] public Action? startEvent, endEvent;

    UIImage? _owner;
    Texture2D? _maskTex;
    UITimer? check;
    Vector2 _startTouchPos, _lastPos;
    bool _isEndErase, _isStartErase, _twoPoints, _isStartTouch, _comAutoEraseAll;
    int _colorA;

    [LuaBound] public CEraseMask() { }

    /// <summary>Lets the player scratch a picture.</summary>
    /// <param name="percent">How much must be gone until the rest may fade.</param>
    /// <param name="comAutoEraseAll">Whether the rest fades by itself then.</param>
    [LuaBound]
    public void InitInfo(UIImage image, int percent, bool comAutoEraseAll)
    {
        var picture = image.Texture ?? throw new ArgumentException("The card has no picture.");
        StopListening();
        (_owner, completePercent, _comAutoEraseAll) = (image, percent, comAutoEraseAll);
        _maskTex = Copy(picture);
        (_colorA, _isEndErase, _isStartErase, _twoPoints, _isStartTouch) = (0, false, false, false, false);
        image.OnTouchBegin.Add(OnTouchBegin);
        Stage.Current.OnTouchMove.Add(OnTouchMove);
        Stage.Current.OnTouchEnd.Add(OnTouchEnd);
        image.Texture = new UITexture(_maskTex);
    }

    /// <summary>The card cannot be scratched any more; the picture stays as it is.</summary>
    [LuaBound]
    public void Destroy()
    {
        StopListening();
        (_owner, startEvent, endEvent) = (null, null, null);
    }

    static Texture2D Copy(UITexture picture)
    {
        var (source, region) = (picture.Texture, picture.Region);
        int left = (int)(region.X * source.Width), bottom = (int)(region.Y * source.Height);
        int width = (int)(region.Right * source.Width) - left, height = (int)(region.Bottom * source.Height) - bottom;
        var mask = new Texture2D((int)picture.Width, (int)picture.Height);
        for (int y = 0; y < Math.Min(height, mask.Height); y++)
            source.Pixels.Slice((bottom + y) * source.Width + left, Math.Min(width, mask.Width)).CopyTo(mask.Pixels[(y * mask.Width)..]);
        mask.Upload();
        return mask;
    }

    void StopListening()
    {
        _owner?.OnTouchBegin.Remove(OnTouchBegin);
        Stage.Current.OnTouchMove.Remove(OnTouchMove);
        Stage.Current.OnTouchEnd.Remove(OnTouchEnd);
        check?.Stop();
    }

    void OnTouchBegin(UIEvent touch)
    {
        if (_isEndErase)
            return;
        _isStartTouch = true;
        _startTouchPos = touch.Position;
        Erase(touch.Position);
        _maskTex!.Upload();
    }

    void OnTouchMove(UIEvent touch)
    {
        if (_isEndErase || !_isStartTouch)
            return;
        Vector2 from = _lastPos, to = touch.Position, bend = _startTouchPos;
        _lastPos = to;
        if (!_twoPoints || Vector2.Distance(from, to) < distance)
        {
            _twoPoints = true;
            return;
        }
        int pieces = (int)Math.Clamp(Vector2.Distance(to, bend) / radius, 1, MostSegments);
        Erase(from);
        for (int i = 1; i < pieces; i++)
        {
            var point = Maths.Bezier(new Vector3(from, 0), new Vector3(bend, 0), new Vector3(to, 0), (float)i / pieces);
            _startTouchPos = new Vector2(point.X, point.Y);
            Erase(_startTouchPos);
        }
        Erase(to);
        _maskTex!.Upload();
    }

    void OnTouchEnd(UIEvent touch) => _twoPoints = _isStartTouch = false;

    /// <summary>The brush lies to the right of the point and above it.</summary>
    void Erase(Vector2 stagePoint)
    {
        if (_owner == null)
            return;
        var (local, mask) = (_owner.FromStage(stagePoint), _maskTex!);
        int left = (int)local.X, bottom = (int)(_owner.Height - local.Y);
        for (int y = Math.Max(bottom, 0); y < Math.Min(bottom + brushSize, mask.Height); y++)
        {
            for (int x = Math.Max(left, 0); x < Math.Min(left + brushSize, mask.Width); x++)
            {
                ref var pixel = ref mask.Pixels[y * mask.Width + x];
                if (pixel.A == 0)
                    continue;
                pixel = pixel with { A = 0 };
                _colorA++;
            }
        }
        if (_isStartErase)
            return;
        _isStartErase = true;
        check = Stage.Current.Every(CheckSeconds, -1, CheckShare);
        startEvent?.Invoke();
    }

    void CheckShare()
    {
        double share = Math.Round(_colorA * 100.0 / (_maskTex!.Width * _maskTex.Height), 2);
        if (_isEndErase || share < completePercent)
            return;
        _isEndErase = true;
        check?.Stop();
        if (_comAutoEraseAll)
            _owner?.Fade(0, FadeSeconds);
        endEvent?.Invoke();
    }
}
