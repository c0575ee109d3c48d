namespace Client;

/// <summary>The bar and the line of text that tell how far start-up and update are. Before they are there it can be told anything.</summary>
sealed class UpdateBar
{
    UIProgressBar? totalSilder;
    UIElement? totalBg;
    UIText? totalTipTxt;
    int totalDownSize, downSize, curDownSize;

    /// <summary>More has come than the bar shows.</summary>
    bool bDowning;

    public bool IsHidden { get; set; }

    public void Take(UIComponent group)
    {
        totalSilder = group.Child("totalBar") as UIProgressBar;
        totalBg = group.Child("n11");
        totalTipTxt = group.Child("totalTip") as UIText;
        totalSilder?.Value = 0;
    }

    public void Show(bool isShown)
    {
        isShown &= !IsHidden;
        totalSilder?.Visible = isShown;
        totalBg?.Visible = isShown;
    }

    public void Say(string text)
    {
        if (totalTipTxt == null)
            return;
        bDowning = false;
        totalTipTxt.Text = text;
    }

    /// <param name="endText">Takes the bar's place when all is done.</param>
    public void ShowSteps(int done, int total, string? endText)
    {
        if (totalSilder == null)
            return;
        Show(true);
        (totalSilder.Maximum, totalSilder.Value) = (total, done);
        if (endText == null || done < total)
            return;
        Show(false);
        totalTipTxt!.Text = endText;
    }

    public void BeginDownload(int size)
    {
        totalDownSize = size;
        if (totalSilder != null)
            (totalSilder.Maximum, totalSilder.Value) = (size, 0);
    }

    /// <summary>The files that have come whole.</summary>
    public void Count(int size) => downSize = size;

    /// <summary>What has come of the next one.</summary>
    public void Advance(int size)
    {
        if (size >= 1)
            (curDownSize, bDowning) = (downSize + size, true);
    }

    public void Fill()
    {
        if (totalSilder?.Visible == true)
            totalSilder.Value = totalSilder.Maximum;
    }

    /// <summary>Once a frame, however often something has come.</summary>
    public void Renew()
    {
        if (!bDowning || totalSilder == null || totalSilder.Value >= totalSilder.Maximum)
            return;
        Show(true);
        totalTipTxt!.Text = $"等待版本更新...({InternalUtil.CountSize(curDownSize)}/{InternalUtil.CountSize(totalDownSize)})";
        (totalSilder.Maximum, totalSilder.Value) = (totalDownSize, curDownSize);
        bDowning = false;
    }
}
