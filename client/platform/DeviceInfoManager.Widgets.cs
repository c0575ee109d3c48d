/*
 * Shows time, battery and signal on the main screen. Runing binds the widgets of a view and starts
 * a repeating UpdateUI, which refreshes them while they are visible; an answered heartbeat
 * refreshes the signal too. The last minute and signal level are remembered, so unchanged texts
 * and icons are not set again. ForgetWidgets stops the repetition and drops the widgets.
 */
using System.Globalization;

namespace Client;

// Clock, battery and signal in a corner of the main screen.
public sealed partial class DeviceInfoManager
{
    const int m_updateInfoRate = 5;
    const string IconPackage = "MainPanel";

    UIComponent? mainPanel;
    UILabel? signalInfo;
    UIProgressBar? batteryInfo;
    UIText? txtNowTime;
    int m_signalCell, m_curTimeMinute;
    bool wasWireless;

    /// <summary>
    /// The battery bar stands for the whole corner: without it UpdateUI refreshes neither clock nor
    /// signal. Bind sets mainPanel before the bar, so a bar implies a panel.
    /// </summary>
    bool IsShowing => batteryInfo?.Display?.Object.ActiveInScene == true && mainPanel!.Visible;

    /// <summary>Takes over the widgets of a new main screen and keeps them up to date.</summary>
    public void Runing(UIComponent? mainView)
    {
        if (mainView != null)
            Bind(mainView);
        // The pending check keeps another call from starting a second repetition. Null as the view
        // keeps the widgets already bound.
        if (IsShowing && !IsCallPending(nameof(UpdateUI)))
            CallEvery(nameof(UpdateUI), m_updateInfoRate, m_updateInfoRate);
    }

    void ForgetWidgets()
    {
        CancelCalls(nameof(UpdateUI));
        (mainPanel, signalInfo, batteryInfo, txtNowTime) = (null, null, null, null);
    }

    void Bind(UIComponent view)
    {
        mainPanel = view;
        if (view.Child("btnInfo") is UIComponent info)
        {
            txtNowTime = info.Child("txtNowTime") as UIText;
            batteryInfo = info.Child("batteryInfo") as UIProgressBar;
            signalInfo = info.Child("signalInfo") as UILabel;
        }
        (m_signalCell, m_curTimeMinute) = (-1, -1);
        // The values of -1 match no minute and no level, so this first pass draws clock and signal
        // afresh.
        UpdateUI();
    }

    [ByName]
    void UpdateUI()
    {
        if (!IsShowing)
            return;
        var now = Clock.LocalTime;
        if (now.Minute != m_curTimeMinute && txtNowTime != null)
        {
            m_curTimeMinute = now.Minute;
            txtNowTime.Text = now.ToString("t", CultureInfo.CurrentCulture);
        }
        batteryInfo!.Value = GetBatteryCellNum();
        RefreshSignal();
    }

    void RefreshSignal()
    {
        // equal levels of two networks look different
        if (Util.IsWifi != wasWireless)
            (wasWireless, m_signalCell) = (Util.IsWifi, -1);
        if (Util.IsWifi)
            ShowSignal(GetWIFISignalStrength(), "wifi", "icon_signal_wifi_", most: 2);
        else
            ShowSignal(GetTeleSignalStrength(), "4G", "icon_signal_net_", most: 4);
    }

    /// <summary>
    /// Wireless levels 0, 1, 2 and 3 give pictures 0, 1, 1 and 2; carrier levels 1 to 5 give 1, 2,
    /// 3, 4 and 4.
    /// </summary>
    void ShowSignal(int level, string title, string icon, int most)
    {
        if (level == m_signalCell)
            return;
        m_signalCell = level;
        // the upper two levels of a wireless network look alike
        int picture = most == 2 ? (Math.Max(level, 0) + 1) / 2 : Math.Clamp(level, 0, most);
        if (signalInfo is { Icon: not "" })
            (signalInfo.Title, signalInfo.Icon) = (title, Packages.AddressOf(IconPackage, icon + picture) ?? "");
    }
}
