using Tests.Sound;

namespace Tests;

/// <summary>Each file in "scripts" is a script of the game that calls the host and checks what it did.</summary>
public class ScriptTests : Resources.ResourceTest
{
    const string Prelude = """
        function is(found, expected)
            if found ~= expected then
                error("expected " .. tostring(expected) .. ", found " .. tostring(found), 2)
            end
        end
        function fails(call, ...)
            is(pcall(call, ...), false)
        end
        """;

    /// <summary>A unit with a model, and the shaders that the host knows by name.</summary>
    static readonly (string, string)[] Content =
    [
        ("RoleGray.shader", "shader RoleGray"),
        ("SimpleUnlitTransparent.shader", "shader SimpleUnlitTransparent blending=alpha"),
        ("Cloth.shader", "shader Cloth"),
        ("Cloth-UI.shader", "shader Cloth-UI"),
        ("SimpleUnlitCutout.shader", "shader SimpleUnlitCutout"),
        ("cloth.material", "material shader=Cloth\n  colour _Color #ff0000"),
        ("wait.sequence", "ActivateTrack target=lamp\n  clip start=0 seconds=1"),
        ("story.object", "object story\n  component SequencePlayer sequence=wait\n  component SequenceDirectorCtrl\n  object lamp"),
        ("unit.object", """
            object unit
              object body
                component MeshView materials=cloth
              object sparks tag=Fx active=no
                component MeshView materials=cloth
                component ParticleView
              object ProgressBar
                component HealthBar
            """),
    ];

    const string Panel = """
        component 1334 750
          graph ground 0 0 1334 750 colour=#000000 follow=size
          loader dot 0 0 10 10 picture=Sample/dot
          text title 0 0 100 20 text="title"
          component btnInfo 0 0 100 50
            text txtNowTime 0 0 50 20
            progress batteryInfo 0 0 50 20
            label signalInfo 0 0 50 20
              loader icon 0 0 20 20 picture=Sample/dot
        """;

    static string ScriptFolder => Path.Combine(Repository.Root, "tests/host/scripts");

    public static TheoryData<string> Scripts => [.. Directory.GetFiles(ScriptFolder, "*.lua").Select(file => Path.GetFileNameWithoutExtension(file)!).Order()];

    [Theory, MemberData(nameof(Scripts))]
    public void Scripts_reach_the_host(string file)
    {
        ContentTypes.Add(typeof(AppFacade).Assembly);
        Pack("BuildABs/Shader/Shader", [], Content);
        foreach (string package in new[] { "Sample", "MainPanel" })
            Pack("UI/" + package, [], ($"{package}/Main.ui", Panel), ($"{package}/dot.pictures", "picture dot 10 10"));
        foreach (string package in new[] { "CommonPack", "SchoolLayoutEditor", "Skin" })
        {
            string folder = $"{Repository.Content}/interface/";
            Pack("UI/" + package, [], [.. Directory.GetFiles(folder + package).Append(folder + "look.txt")
                .Select(path => ($"{package}/{Path.GetFileName(path)}", File.ReadAllText(path)))]);
        }
        Pack("BuildABs/Other/Media", [], ("picture.png", new Texture2D(2, 2, PixelFormat.Rgba, mipmaps: false).ToPng()), ("sound.wav", SoundTests.Wav(0.2f)));
        Pack("BuildABs/Model/walker", [], ("walker.object", "object walker"));
        Pack("BuildABs/Model/house", [], ("house.object", "object house\n  object body tag=BuildUnit\n    component MeshView"));
        Pack("BuildABs/Other/lamp", [], ("lamp.object", "object lamp"));
        Pack(AppConst.effectFileName + "glow", [], ("glow.object", "object glow"));
        Pack(AppConst.uiEffectFileName + "shine", [], ("shine.object", "object shine"));
        Pack("BuildABs/Model/ImmortalityBanquest", [], ("ImmortalityBanquest.object",
            "object ImmortalityBanquest tag=Unit\n" + string.Concat(Enumerable.Range(1, 8).Select(seat => $"  object seat{seat}\n"))));
        Pack("BuildABs/Sound/calm", [], ("calm.wav", SoundTests.Wav(1)));
        Files.Replace(Path.Combine(Folders.Packaged, Assets.BuiltInFile), BundleFormat.Write("", [KeyValuePair.Create("Sound/click.wav", SoundTests.Wav(1))]));
        Start(isLoadShader: true);
        Assert.True(App.RunUntil(() => Resources.IsABLoadComplete("BuildABs/Shader/Shader"), 10));
        EngineLog.Received += entry => ScriptTools.Log.Add(entry.Text);
        ScriptTools.Log.Clear();
        var scripts = LuaHelper.GetLuaManager()!;
        scripts.InitLuaEnv();
        LuaBindings.Register(scripts.Lua!);
        scripts.Lua!.Run(Prelude, "=prelude");
        scripts.Lua.Run(File.ReadAllText(Path.Combine(ScriptFolder, file + ".lua")), $"={file}.lua");
        scripts.Close();
    }
}
