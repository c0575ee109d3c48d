/*
 * Fills the pages with pictures, story text and page numbers, finding each part by its child's
 * name and skipping what a page lacks. TurnTo sets currentPage first, because the numbers and the
 * text are both worked out from it. Pictures are set apart from this, by the turns and by
 * UpdateSprites.
 */
namespace Client;

// What stands on the pages.
sealed partial class Book
{
    const int FirstText = 80001;

    /// <summary>Shows the picture of the current page.</summary>
    public void UpdateSprites() => SetPicture(RightNext, currentPage);

    /// <summary>The page that is being turned keeps its text, the one beneath gets that of the current page.</summary>
    public void UpdateText()
    {
        if (StoryOf(RightNext) is not { } story)
            return;
        // Copied before the new text is written, or both pages would show the same.
        if (StoryOf(Left) is { } turned)
            turned.Text = story.Text;
        // Page 3 reads row 80004; without a row the old text stays.
        using var row = Util.CallMethod("DataTableManager.GetData", FirstText + currentPage, "ClientDialogTemplate")?[0] as LuaTable;
        if (row != null)
            story.Text = row["szMsgContent"]?.ToString() ?? "";
    }

    void SwapTexts()
    {
        if (StoryOf(Left) is { } turned && StoryOf(RightNext) is { } resting)
            (turned.Text, resting.Text) = (resting.Text, turned.Text);
    }

    void TurnTo(int page, RectArea revealed)
    {
        currentPage = page;
        ShowPageNumber(revealed);
        ShowPageNumber(Left);
        UpdateText();
    }

    void ShowPageNumber(RectArea page)
    {
        if (TextOf(page, "txtPage") is { } label)
            label.Text = $"{currentPage + 1}/{TotalPageCount}";
    }

    void SetPicture(RectArea page, int index)
    {
        if (GameUtil.FindChild(page.Transform, "imgManHua", true)?.Object.Get<CanvasPicture>() is { } picture)
            picture.Address = index >= 0 && index < TotalPageCount ? manHua[index] : "";
    }

    static CanvasText? StoryOf(RectArea page) => TextOf(page, "txtJuQing");

    static CanvasText? TextOf(RectArea page, string name) => GameUtil.FindChild(page.Transform, name, true)?.Object.Get<CanvasText>();
}
