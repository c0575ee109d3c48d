using Practice;

namespace Tests.Startup;

/// <summary>A newer application package, offered by the scripts and fetched by the phone's side.</summary>
public sealed class PackageTests : IDisposable
{
    sealed class Phone : IMainActivity
    {
        public readonly List<string> Calls = [];
        public readonly Dictionary<string, object> Answers = new() { ["IsDownloadedApk"] = false, ["IsDowningApk"] = false, ["GetDownloadedApkSize"] = 0L, ["GetDownloadingApkProgress"] = "" };

        public void Call(string method, params object?[] arguments) => Calls.Add($"{method} {string.Join(' ', arguments)}");

        public T Call<T>(string method, params object?[] arguments) => Answers.TryGetValue(method, out object? answer) ? (T)answer : default!;
    }

    readonly Revision revision = new(PlayedGame.Packaged);
    readonly PlayedGame game;
    readonly Phone phone = new();

    public PackageTests()
    {
        revision.Put("apkFileInfo.txt", "size=2048 \n");
        revision.Publish("1.4.2");
        game = PlayedGame.OnPhone(revision.Server);
        game.RunToLogin();
        Device.Activity = phone;
        Run("""
            heard = {}
            local function note(name) return function(...) local t = {...} for i = 1, select('#', ...) do t[i] = tostring(t[i]) end heard[#heard + 1] = name .. table.concat(t, ' ') end end
            for _, name in ipairs { 'UpdateDownloadApkProgres', 'OnDownloadApkComplete', 'OnCancelInstallApk' } do Game[name] = note(name .. ' ') end
            answer, manager = note('answer '), LuaHelper.GetGameManager()
            """);
    }

    public void Dispose()
    {
        game.Dispose();
        revision.Dispose();
    }

    static object? Run(string chunk) => LuaHelper.GetLuaManager()!.Lua!.Run(chunk)?[0];

    string Heard()
    {
        game.RunUntil(() => (double)Run("return #heard")! > 0);
        return (string)Run("local all = table.concat(heard, '\\n') heard = {} return all")!;
    }

    string AskSize(string file)
    {
        Run($"manager:GetRemoteFileSize('{AppConst.WebUrl}{file}', answer)");
        return Heard();
    }

    [Fact]
    public void Its_size_and_a_copy_that_is_there_are_compared()
    {
        Assert.True(game.Manager.IsHasNewClient);
        Assert.Equal("answer 2048 2.00 KB false false", AskSize("apkFileInfo.txt"));
        (phone.Answers["IsDownloadedApk"], phone.Answers["GetDownloadedApkSize"]) = (true, 2048L);
        Assert.Equal("answer 2048 2.00 KB true false", AskSize("apkFileInfo.txt"));
        (phone.Answers["IsDowningApk"], phone.Answers["GetDownloadedApkSize"]) = (true, 7L);
        Assert.Equal("answer 2048 2.00 KB false true", AskSize("apkFileInfo.txt"));
        Assert.Empty(phone.Calls);
        phone.Answers["IsDowningApk"] = false;
        Assert.Equal("answer 2048 2.00 KB false false", AskSize("apkFileInfo.txt"));
        Assert.Equal(["DeleteDownloadedFile vrek_1_4_2.apk"], phone.Calls);
        Assert.Equal(7.0, Run("manager:DeleteDownloadedFile('old.apk') return manager.IsHasNewClient and GameManager.initialize and manager:GetDownloadedFileSize('old.apk')"));
        Assert.Equal("DeleteDownloadedFile old.apk", phone.Calls[^1]);
        Assert.Equal("answer 0 404 Not Found", AskSize("nothing.txt"));
    }

    [Fact]
    public void The_scripts_follow_the_download_to_its_end()
    {
        (phone.Answers["IsDownloadedApk"], phone.Answers["IsDowningApk"]) = (true, true);
        AskSize("apkFileInfo.txt");
        Run("manager:ReqDownloadInstallApk('http://somewhere/new.apk') manager:OnStartDownloadApk()");
        Assert.Equal(["DownloadAndInstallAPK http://somewhere/new.apk vrek_1_4_2.apk"], phone.Calls);
        phone.Answers["GetDownloadingApkProgress"] = "0,-1";
        App.RunFrames(10);
        phone.Answers["GetDownloadingApkProgress"] = "1024,0";
        Assert.Equal("UpdateDownloadApkProgres 1024 0 1.00 KB 2.00 KB false", Heard());
        phone.Answers["GetDownloadingApkProgress"] = "2048,2048";
        Assert.Equal("UpdateDownloadApkProgres 2048 2048 2.00 KB 2.00 KB true\nOnDownloadApkComplete nil", Heard());
        App.RunFrames(30);
        World.Send("GameManager", "OnCancelInstallApk", "");
        Assert.Equal("OnCancelInstallApk nil", Heard());
    }

    [Fact]
    public void Scripts_ask_for_versions_and_save_pictures_of_the_screen()
    {
        Run("manager:CheckNewResVersion(answer)");
        Assert.Equal("answer false true", Heard());
        revision.Publish("1.0.9");
        Run("manager:CheckNewResVersion(answer)");
        Assert.Equal("answer true true", Heard());
        Run("Util.ScreenCapture('school', 0, 0, 64, 32, 64, 32, 0, answer)");
        string path = Heard()["answer ".Length..];
        Assert.EndsWith("/ShareData/school.png", path);
        Assert.True(new Texture2D(1, 1).Load(File.ReadAllBytes(path)));
        Run("Util.ScreenCapture('../../school', 0, 0, 64, 32, 64, 32, 0, answer)");
        Assert.Equal("answer ", Heard());
    }
}
