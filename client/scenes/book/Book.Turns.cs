/*
 * Moves a page from the first touch to rest. A turn begins in one of the Drag methods, which lay
 * out the pages and already change currentPage; then UpdateBook or one of the arc routines moves
 * the fold. ReleasePage picks the side from where the corner is, TweenTo lets the page fall there,
 * and Flip puts the book back at rest. They share mode, pageDragging and followPoint, and the
 * corner c that the fold code works out from the last point.
 */
using System.Collections;

namespace Client;

// Turning a page: by hand it follows the pointer, by a button it runs along an arc; then it falls to one side.
sealed partial class Book
{
    const float FallSeconds = 0.15f, FallStep = 0.025f, Reach = 0.9f, FollowSpeed = 10;

    public void DragRightPageToPoint(Vector3 point)
    {
        if (currentPage >= TotalPageCount - 1)
            return;
        (pageDragging, mode, followPoint) = (true, FlipMode.RightToLeft, point);
        (NextPageClip.Pivot, TurnPageClip.Pivot) = (Vector2.Zero, new Vector2(1, 0.5f));
        LayOn(Left, RightNext);
        Left.Transform.MakeFirst();
        LayOn(Right, RightNext);
        // The page in the air keeps the old picture while the one beneath gets the next. Both
        // count from the old currentPage, so they come before TurnTo.
        SetPicture(Left, currentPage);
        SetPicture(RightNext, currentPage + 1);
        TurnTo(currentPage + 1, RightNext);
        Show(Shadow, enableShadowEffect);
        UpdateBookRTLToPoint(followPoint);
        Util.CallMethod("StatsManager.ShowBookPage", currentPage + 1);
    }

    public void DragLeftPageToPoint(Vector3 point)
    {
        if (currentPage < 1)
            return;
        (pageDragging, mode, followPoint) = (true, FlipMode.LeftToRight, point);
        Show(LeftNext, true);
        (NextPageClip.Pivot, TurnPageClip.Pivot) = (new Vector2(1, 0.12f), new Vector2(0, 0.5f));
        LayOn(Right, LeftNext);
        Right.Transform.MakeFirst();
        LayOn(Left, LeftNext);
        SetPicture(Left, currentPage - 1);
        SetPicture(LeftNext, currentPage - 1);
        TurnTo(currentPage - 1, LeftNext);
        SwapTexts(); // this time the page in the air is the new one
        RightNext.Transform.MakeFirst();
        Show(ShadowLTR, enableShadowEffect);
        UpdateBookLTRToPoint(followPoint);
        Util.CallMethod("StatsManager.ShowBookPage", currentPage + 1);
    }

    /// <summary>The page in the hand follows the pointer.</summary>
    public void UpdateBook()
    {
        if (!pageDragging || !interactable)
            return;
        followPoint = Maths.Blend(followPoint, TransformPoint(new Vector3(Pointer.Position, 0)), Clock.Delta * FollowSpeed);
        if (mode == FlipMode.RightToLeft)
            UpdateBookRTLToPoint(followPoint);
    }

    public void ReleasePage()
    {
        if (!pageDragging)
            return;
        pageDragging = false;
        // The corner nearer to the side it came from falls back, otherwise it goes over. A forward
        // turn let go near the left edge ends there.
        bool isNearRight = Vector3.Distance(c, ebl) > Vector3.Distance(c, ebr);
        if (isNearRight == (mode == FlipMode.RightToLeft))
            TweenBack();
        else
            TweenForward();
    }

    public void TweenForward() => StartRoutine(TweenTo(mode == FlipMode.RightToLeft ? ebl : ebr, FallSeconds, Flip));

    public void TweenBack() => StartRoutine(TweenTo(mode == FlipMode.RightToLeft ? ebr : ebl, FallSeconds, Flip));

    public IEnumerator TweenTo(Vector3 to, float duration, Action? onFinish)
    {
        // 0.15 seconds in steps of 0.025 make 6. Five are drawn, and the place of the last is
        // taken by onFinish.
        int steps = (int)MathF.Round(duration / FallStep);
        // Fixed once, yet the page advances, since each fold update stores its point in
        // followPoint.
        var step = (to - followPoint) / steps;
        for (int i = 0; i < steps - 1; i++)
        {
            if (mode == FlipMode.RightToLeft)
                UpdateBookRTLToPoint(followPoint + step);
            else
                UpdateBookLTRToPoint(followPoint + step);
            yield return new WaitSeconds(FallStep);
        }
        onFinish?.Invoke();
    }

    /// <summary>The book at rest, whichever way the page has fallen.</summary>
    public void Flip()
    {
        // A turn back has put the new text on the page in the air; this returns it to RightNext,
        // which stays visible.
        if (mode == FlipMode.LeftToRight)
            SwapTexts();
        foreach (var page in new[] { Left, Right, LeftNext, RightNext })
            Put(page, BookPanel);
        Show(Left, false);
        Show(Right, false);
        Show(Shadow, false);
        Show(ShadowLTR, false);
        // After a turn back RightNext still has the picture and number of the page that was left,
        // so both are set anew from currentPage.
        UpdateSprites();
        ShowPageNumber(RightNext);
        pageDragging = isFlipping = false;
    }

    IEnumerator FlipRTL()
    {
        var (middle, reach, height) = Arc();
        for (int i = 0; i < AnimationFramesCount; i++)
        {
            // Runs from reach down towards -reach. With 40 frames, frame 0 is at reach, frame 20
            // at the middle and frame 39 at -0.95 of reach; the height climbs from -height to 0
            // and sinks again.
            float x = reach - 2 * reach / AnimationFramesCount * i;
            var point = new Vector3(middle + x, -height / (reach * reach) * x * x, 0);
            // Only on the first frame, because each call moves currentPage on by one.
            if (i == 0)
                DragRightPageToPoint(point);
            UpdateBookRTLToPoint(point);
            yield return new WaitSeconds(PageFlipTime / AnimationFramesCount);
        }
        ReleasePage();
    }

    IEnumerator FlipLTR()
    {
        var (middle, reach, height) = Arc();
        for (int i = 0; i < AnimationFramesCount; i++)
        {
            float x = 2 * reach / AnimationFramesCount * i - reach;
            var point = new Vector3(middle + x, -height / (reach * reach) * x * x, 0);
            if (i == 0)
                DragLeftPageToPoint(point);
            UpdateBookLTRToPoint(point);
            yield return new WaitSeconds(PageFlipTime / AnimationFramesCount);
        }
        ReleasePage();
        Show(LeftNext, false);
    }

    (float Middle, float Reach, float Height) Arc() => ((ebr.X + ebl.X) / 2, (ebr.X - ebl.X) / 2 * Reach, MathF.Abs(ebr.Y) * Reach);

    static void LayOn(RectArea page, RectArea other)
    {
        Show(page, true);
        (page.Transform.Position, page.Transform.Rotation) = (other.Transform.Position, Quaternion.Identity);
    }
}
