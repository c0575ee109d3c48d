using System.Collections;

namespace Client;

public enum FlipMode { RightToLeft, LeftToRight }

/// <summary>
/// A picture book whose pages curl: its spine is the middle of its panel, and a page is as wide as the panel. The page that
/// is being turned is clipped along the fold, and so is the one that comes out beneath it.
/// </summary>
[InContent]
public sealed partial class Book : Component
{
    const int WideScreen = 2;
    const float SmallLabel = 0.72f, SmallLabelShift = 57, ButtonLock = 1.6f;

    public Canvas? canvas;
    public RectArea BookPanel = null!;
    /// <summary>A picture for each page.</summary>
    public List<string> manHua = [];
    /// <summary>Pages can be turned by hand, until one is turned by a button.</summary>
    public bool interactable = true;
    public bool enableShadowEffect = true;
    public int currentPage;
    public float PageFlipTime = 1;
    public int AnimationFramesCount = 40;
    public RectArea TurnPageClip = null!, NextPageClip = null!, Shadow = null!, ShadowLTR = null!;
    public RectArea Left = null!, LeftNext = null!, Right = null!, RightNext = null!;

    Vector3 sb, st, c, ebr, ebl, followPoint;
    float radius1, radius2;
    bool isFlipping, pageDragging;
    FlipMode mode;
    Tween? arrows;

    public int TotalPageCount => manHua.Count;
    public Vector3 EndBottomLeft => ebl;
    public Vector3 EndBottomRight => ebr;
    public float Height => BookPanel.Size.Y;

    [ByName]
    public void FlipRightPage()
    {
        if (isFlipping)
            return;
        if (currentPage >= TotalPageCount - 1)
        {
            Util.CallMethod("ChuangJueJuQinCtrl.BookOver", [null]);
            return;
        }
        (isFlipping, interactable) = (true, false);
        StartRoutine(FlipRTL());
        LockButton();
    }

    [ByName]
    public void FlipLeftPage()
    {
        if (isFlipping || currentPage <= 0)
            return;
        (isFlipping, interactable) = (true, false);
        StartRoutine(FlipLTR());
    }

    [ByName]
    public void OnMouseDragRightPage()
    {
        if (interactable)
            DragRightPageToPoint(TransformPoint(new Vector3(Pointer.Position, 0)));
    }

    [ByName]
    public void OnMouseRelease()
    {
        if (interactable)
            ReleasePage();
    }

    /// <summary>Lets the player turn on.</summary>
    [ByName]
    public void UpdateBuildTime()
    {
        CancelCalls(nameof(UpdateBuildTime));
        SetButton(true);
    }

    protected override void OnFirstFrame()
    {
        float scale = canvas.IsAlive() ? canvas.ScaleFactor : 1, width = BookPanel.Size.X * scale, half = Height * scale / 2;
        var middle = BookPanel.Transform.Position;
        FitLabels();
        Show(Left, false);
        Show(Right, false);
        sb = TransformPoint(middle + new Vector3(0, -half, 0));
        ebr = TransformPoint(middle + new Vector3(width, -half, 0));
        ebl = TransformPoint(middle + new Vector3(-width, -half, 0));
        st = TransformPoint(middle + new Vector3(0, half, 0));
        radius1 = Vector3.Distance(sb, ebr);
        radius2 = BookPanel.Size.Length();
        UpdateSprites();
        UpdateText();
        ShowPageNumber(RightNext);
        LockButton();
        SwingArrows();
    }

    protected override void OnFrame() => UpdateBook();

    protected override void OnDestroyed() => arrows?.Kill();

    /// <summary>On a very wide screen the story takes less room, and it stays clear of the screen's rounded edge.</summary>
    void FitLabels()
    {
        bool isWide = App.Form.Window.Width / App.Form.Window.Height > WideScreen;
        int inset = Math.Max(0, Util.GetInt("GameSafeArea"));
        foreach (var page in new[] { Left, RightNext })
        {
            if (StoryOf(page)?.Transform is not { } label)
                continue;
            if (isWide)
            {
                label.LocalScale = new Vector3(SmallLabel, SmallLabel, 1);
                label.LocalPosition += new Vector3(SmallLabelShift, 0, 0);
            }
            label.Position += new Vector3(inset, 0, 0);
        }
    }

    void LockButton()
    {
        SetButton(false);
        if (!IsCallPending(nameof(UpdateBuildTime)))
            CallEvery(nameof(UpdateBuildTime), ButtonLock, 1);
    }

    void SetButton(bool isOn)
    {
        if (GameUtil.FindChild(RightNext.Transform, "Button", true)?.Object.Get<CanvasButton>() is { } button)
            button.Interactable = isOn;
    }

    /// <summary>Two marks on each page swing against each other. They turn with their page, so only their place on it counts.</summary>
    void SwingArrows()
    {
        var marks = new[] { "Image (4)", "Image (5)" }
            .Select(name => new[] { RightNext, Left }.Select(page => GameUtil.FindChild(page.Transform, name, true)).ToArray()).ToArray();
        if (marks[0][0] is not { } first || marks[1][0] is not { } second)
            return;
        var (px1, px2) = (first.LocalPosition, second.LocalPosition);
        arrows = Tween.Float(() => -1, x =>
        {
            (px1.X, px2.X) = (px1.X + x, px2.X - x);
            foreach (var mark in marks[0])
                mark?.LocalPosition = px1;
            foreach (var mark in marks[1])
                mark?.LocalPosition = px2;
        }, 1, 1);
        (arrows.Ease, arrows.Loops, arrows.BackAndForth) = (Ease.Linear, -1, true);
    }

    static void Show(RectArea part, bool shown) => part.Object.SetActive(shown);
}
