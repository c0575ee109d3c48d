using Tests.School;

namespace Tests.Platform;

public class DeviceTests
{
    [Theory]
    [InlineData("Qualcomm", "Adreno (TM) 630", 8, DeviceLevel.LEVEL_1, 2)]
    [InlineData("Qualcomm", "Adreno (TM) 620", 8, DeviceLevel.LEVEL_2, 1)]
    [InlineData("Qualcomm", "Adreno (TM) 640", 2, DeviceLevel.LEVEL_3, 0)]
    [InlineData("ARM", "Mali-G78", 8, DeviceLevel.LEVEL_1, 2)]
    [InlineData("ARM", "Mali-G52", 8, DeviceLevel.LEVEL_2, 1)]
    [InlineData("ARM", "Mali-G51", 8, DeviceLevel.LEVEL_3, 0)]
    [InlineData("ARM", "Mali-T830", 4, DeviceLevel.LEVEL_2, 1)]
    [InlineData("ARM", "Immortalis", 8, DeviceLevel.LEVEL_3, 0)]
    [InlineData("IMG", "PowerVR 7XTP", 4, DeviceLevel.LEVEL_1, 2)]
    [InlineData("IMG", "PowerVR GE8320", 2, DeviceLevel.LEVEL_2, 1)]
    [InlineData("Somebody", "Adreno (TM) 900", 8, DeviceLevel.LEVEL_3, 0)]
    public void A_phone_is_drawn_as_well_as_it_can_bear_until_the_player_chooses(string vendor, string name, int cores, DeviceLevel level, int quality)
    {
        App.Start(new EngineOptions { Form = RunForm.Headless, IsPhone = true });
        (Device.GraphicsVendor, Device.GraphicsName, Device.Cores) = (vendor, name, cores);
        MobileHelper.InitDeviceLevelByCPUAndRAM();
        Assert.Equal(level, MobileHelper.GetDeviceLevel());
        Assert.Equal(quality, Util.GetQualityLevel());
        Settings.Set("vrek_QualityLevel", 1);
        Assert.Equal(1, Util.GetQualityLevel());
        App.Stop();
    }

    [Theory]
    [InlineData("iPhone12,1", DeviceLevel.LEVEL_1)]
    [InlineData("iPhone10,3", DeviceLevel.LEVEL_2)]
    [InlineData("iPad6,3", DeviceLevel.LEVEL_2)]
    [InlineData("iPad4,1", DeviceLevel.LEVEL_3)]
    [InlineData("Watch", DeviceLevel.LEVEL_3)]
    public void Other_phones_are_known_by_their_model(string model, DeviceLevel level)
    {
        App.Start(new EngineOptions { Form = RunForm.Headless });
        (Device.Kind, Device.Model) = (DeviceKind.IPhone, model);
        MobileHelper.InitDeviceLevelByCPUAndRAM();
        Assert.Equal(level, MobileHelper.GetDeviceLevel());
        App.Stop();
    }

    [Fact]
    public void The_main_panel_shows_battery_signal_and_time_of_the_device()
    {
        using var school = new PlayedSchool();
        school.Enter();
        Assert.Equal("100 icon_signal_wifi_2", Shown());
        Assert.Matches(@"^\d{1,3} ms$", Delay());
        school.Server.IsSilent = true;
        school.Pass(21);
        Assert.Equal("10 秒", Delay());
        school.Server.IsSilent = false;
        school.Pass(10);
        Assert.Matches(@"^\d{1,3} ms$", Delay());
        (Device.Kind, Device.Battery, Device.WirelessSignal) = (DeviceKind.Android, (41, 200), 1);
        school.Pass(6);
        Assert.Equal("21 icon_signal_wifi_1", Shown());

        // the same number means something else in another network
        (Device.Network, Device.CarrierSignal, Device.Battery) = (Reach.Carrier, -115, (-1, 100));
        school.Pass(6);
        Assert.Equal("50 icon_signal_net_1", Shown());
        Device.CarrierSignal = -84;
        school.Pass(6);
        Assert.Equal("50 icon_signal_net_4", Shown());

        static UIComponent Info() => (UIComponent)((UIComponent)PlayedGame.UI("MainPanel/Main")!).Child("btnInfo")!;

        static string Delay() => ((UIText)Info().Child("txtDelay")!).Text;

        static string Shown()
        {
            var info = Info();
            var signal = (UILabel)info.Child("signalInfo")!;
            Assert.NotEqual("", ((UIText)info.Child("txtNowTime")!).Text);
            return $"{((UIProgressBar)info.Child("batteryInfo")!).Value} {signal.Icon.Split('/')[^1]}";
        }
    }

    [Theory]
    [InlineData("", 3)]
    [InlineData("wlan0: 0000   54.  -56.  -256        0      0      0      0      0        0\n", 3)]
    [InlineData("wlan0: 0000   12.  -88.  -256\nwlan1: 0000   30.  -70.  -256\n", 2)]
    [InlineData("wlan0: 0000    0.  -99.  -256\n", 0)]
    public void The_best_wireless_link_counts(string interfaces, int signal) =>
        Assert.Equal(signal, Device.SignalIn($"Inter-| sta-|   Quality\n face | tus | link level noise\n{interfaces}"));

    [Fact]
    public void A_device_with_a_notch_measures_how_quickly_the_server_answers()
    {
        App.Start(new EngineOptions { Form = RunForm.Headless });
        ContentTypes.Add(typeof(AppFacade).Assembly);
        var phone = PlayedPhone.Start();
        phone.Set("IsNotchDevice", true);
        phone.Set("GetStatusBarHeight", 88);
        new SceneObject("GameManager").KeepAcrossScenes();
        AppFacade.Instance.StartUp();
        App.RunFrames(2);
        var device = LuaHelper.GetDeviceManager()!;
        Assert.Equal(new Rect(88, 0, 1334, 750), device.GetDeviceSafeArea());

        Assert.Equal(4, device.CalcuAveragePing());
        device.SetSendPingTime();
        App.RunFrames(7); // 233 ms
        MsgEvent.Broadcast(Event_Name.OnRecvPingPong);
        App.RunFrames(30);
        Assert.Equal(2, device.CalcuAveragePing());
        device.SetSendPingTime();
        App.RunFrames(20);
        Assert.Equal(0, device.CalcuAveragePing());
        App.Stop();
    }
}
