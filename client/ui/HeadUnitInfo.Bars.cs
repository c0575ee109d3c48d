using System.Globalization;

namespace Client;

// Hit points: three bars, of which one is used at a time, and the time a wounded disciple still needs.
public sealed partial class HeadUnitInfo
{
    const int HealingStep = 1500, LevelsPerStep = 10;

    UIProgressBar bloodbar = null!, bloodbarEnemy = null!, bloodbarSpecEnemy = null!;
    long m_newHp;
    bool m_bEnableHPTween;
    int m_curHealingTime, m_finishTime, m_healCompleteTime;

    /// <summary>Sets a disciple's bar at once; UpdateBloodInfo lets it glide.</summary>
    public void InitBloodInfo(long cur, long max, bool isShowPercent) => InitBar(bloodbar, cur, max, isShowPercent);

    /// <summary>Sets an enemy's bar at once.</summary>
    public void InitEnemyBloodInfo(long cur, long max, bool isShowPercent) => InitBar(bloodbarEnemy, cur, max, isShowPercent);

    /// <summary>Sets the large bar of a boss at once.</summary>
    public void InitSpecEnemyBloodInfo(long cur, long max, bool isShowPercent) => InitBar(bloodbarSpecEnemy, cur, max, isShowPercent);

    public void UpdateBloodInfo(long cur, long max, bool isTween) => UpdateBar(bloodbar, cur, max, isTween);

    public void UpdateEnemyBloodInfo(long cur, long max, bool isTween) => UpdateBar(bloodbarEnemy, cur, max, isTween);

    public void UpdateSpecEnemyBloodInfo(long cur, long max, bool isTween) => UpdateBar(bloodbarSpecEnemy, cur, max, isTween);

    public void ShowBloodBar() => SetVisible(bloodbar, true);

    /// <summary>The bar of a disciple; each side has its own.</summary>
    public void HideBloodBar() => SetVisible(bloodbar, false);

    public void ShowEnemyBloodBar() => SetVisible(bloodbarEnemy, true);

    /// <summary>The bar of an enemy.</summary>
    public void HideEnemyBloodBar() => SetVisible(bloodbarEnemy, false);

    public void ShowSpecEnemyBloodBar() => SetVisible(bloodbarSpecEnemy, true);

    /// <summary>The large bar of a boss.</summary>
    public void HideSpecEnemyBloodBar() => SetVisible(bloodbarSpecEnemy, false);

    /// <summary>The bar shows how far the healing is, whatever the hit points are.</summary>
    /// <param name="healCompleteTime">In the server's time.</param>
    public void StartUpdateHealing(long curHp, long maxHp, int healCompleteTime)
    {
        UpdateOtherName("疗伤中");
        m_finishTime = m_level / LevelsPerStep * HealingStep + HealingStep;
        m_healCompleteTime = healCompleteTime;
        m_curHealingTime = Util.GetServerTime() + m_finishTime - healCompleteTime;
        UpdateBloodInfo((long)Math.Floor((double)maxHp * m_curHealingTime / m_finishTime), maxHp, false);
        CancelCalls(nameof(CountHealing));
        CallEvery(nameof(CountHealing), 1, 1);
    }

    /// <summary>The bar no longer tells how far his healing is.</summary>
    public void StopUpdateHeadling()
    {
        CancelCalls(nameof(CountHealing));
        m_healCompleteTime = 0;
        ClearOtherName();
        HideBloodBar();
    }

    [ByName]
    void CountHealing()
    {
        m_curHealingTime = Math.Min(m_curHealingTime + 1, m_finishTime);
        bloodbar.Value = m_curHealingTime / (double)m_finishTime * bloodbar.Maximum;
        ShowNumbers(bloodbar);
    }

    void GoOnHealing()
    {
        if (m_healCompleteTime != 0)
            StartUpdateHealing(0, (long)bloodbar.Maximum, m_healCompleteTime);
    }

    static void SetVisible(UIElement? element, bool isVisible)
    {
        if (element != null && element.Visible != isVisible)
            element.Visible = isVisible;
    }

    /// <summary>For the next one whom the view serves.</summary>
    void ResetBars()
    {
        if (UnitType == E_UnitType.Player && IsInBattle)
            bloodbar.TitleKind = GameConst.isPlayerBarShowPercent ? ProgressTitle.Percent : ProgressTitle.ValueAndMaximum;
        HideBloodBar();
        HideEnemyBloodBar();
        HideSpecEnemyBloodBar();
    }

    void InitBar(UIProgressBar bar, long cur, long max, bool isShowPercent)
    {
        if (isShowPercent)
            bar.TitleKind = ProgressTitle.Percent;
        UpdateBar(bar, cur, max, false);
    }

    void UpdateBar(UIProgressBar bar, long cur, long max, bool isTween)
    {
        m_bEnableHPTween = isTween;
        bar.Maximum = max;
        if (isTween)
            m_newHp = cur;
        else
            bar.Value = cur;
        SetVisible(bar, true);
        ShowNumbers(bar);
    }

    /// <summary>Lets the bar sink or rise to its new value.</summary>
    void EaseBar()
    {
        if (!m_bEnableHPTween)
            return;
        var bar = bloodbarEnemy.Visible ? bloodbarEnemy : bloodbarSpecEnemy.Visible ? bloodbarSpecEnemy : bloodbar.Visible ? bloodbar : null;
        if (bar == null)
            return;
        double before = Shown(bar);
        bar.Value += (m_newHp - bar.Value) * Math.Clamp(bar == bloodbarSpecEnemy ? Clock.Delta / 2 : Clock.Delta, 0, 1);
        if (bar.Value <= 0)
            bar.Visible = false;
        if (Shown(bar) != before)
            ShowNumbers(bar);
    }

    /// <summary>The number that is written on the bar.</summary>
    static double Shown(UIProgressBar bar) => bar.TitleKind != ProgressTitle.Percent ? Math.Round(bar.Value)
        : bar.Maximum > 0 ? Math.Round(bar.Value / bar.Maximum * 100, 2) : 0;

    static void ShowNumbers(UIProgressBar bar)
    {
        if (bar.Child("txtCur") is not UIText text)
            return;
        Span<char> number = stackalloc char[64];
        bool isPercent = bar.TitleKind == ProgressTitle.Percent;
        Shown(bar).TryFormat(number, out int length, isPercent ? "0.00" : "0", CultureInfo.InvariantCulture);
        number[length++] = isPercent ? '%' : '/';
        if (!isPercent)
        {
            bar.Maximum.TryFormat(number[length..], out int more, "0", CultureInfo.InvariantCulture);
            length += more;
        }
        text.Write(number[..length]);
    }

    void FindBars()
    {
        bloodbar = (UIProgressBar)mainView.Child("bloodbar")!;
        bloodbarEnemy = (UIProgressBar)mainView.Child("bloodbarEnemy")!;
        bloodbarSpecEnemy = (UIProgressBar)mainView.Child("bloodbarSpecEnemy")!;
    }
}
