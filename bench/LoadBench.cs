using System.Diagnostics;
using Client;

namespace Bench;

/// <summary>How long it takes until a school stands: its scene, then 300 buildings of all kinds, each with what it needs.</summary>
static class LoadBench
{
    const int Buildings = 300, AtOnce = 10;

    public static int Run(string[] arguments)
    {
        string home = Directory.CreateTempSubdirectory("load-").FullName;
        for (int round = 1; round <= 3; round++)
        {
            Console.WriteLine($"round {round}");
            App.Start(new EngineOptions { Form = arguments.Contains("window") ? RunForm.Window : RunForm.Headless, Home = home, Packaged = PackedContent.Folder });
            App.FrameRate = 1000;
            ContentTypes.Add(typeof(AppFacade).Assembly);
            new SceneObject("GameManager").KeepAcrossScenes();
            AppFacade.Instance.StartUp();
            var resources = AppFacade.Instance.GetManager<ResourceManager>("ResourceManager")!;
            bool isReady = false;
            resources.StartRoutine(resources.OnInit(() => isReady = true, true));
            Measure("dependency list and shaders", () => isReady && resources.IsABLoadComplete("BuildABs/Shader/Shader"));

            isReady = false;
            resources.LoadSceneAsync("Scenes/m101", "m101", false, _ => isReady = true);
            Measure("scene", () => isReady);

            string[] kinds = [.. resources.ABDepReader!.headNameToFullName.Keys.Where(head => head.StartsWith("buildabs.model.build_", StringComparison.Ordinal))];
            int asked = 0, loaded = 0;
            Measure($"{Buildings} buildings", () =>
            {
                for (; asked < Buildings && asked < loaded + AtOnce; asked++)
                {
                    string head = kinds[asked % kinds.Length];
                    resources.LoadPrefabAsync(head, head.Split('.')[^1], thing =>
                    {
                        ((SceneObject)thing!).Transform.Position = new Vector3(loaded % 20 * 10 - 100, 0, loaded / 20 * -10 + 40);
                        loaded++;
                    });
                }
                return loaded == Buildings;
            });

            var template = Assets.Find<SceneObject>("build_hall_01")!;
            var clock = Stopwatch.StartNew();
            for (int i = 0; i < Buildings; i++)
                template.Copy();
            Console.WriteLine($"  {"a copy of a building",-30} {clock.Elapsed.TotalMicroseconds / Buildings,8:0.0} µs");
            App.Stop();
        }
        Directory.Delete(home, recursive: true);
        return 0;
    }

    /// <summary>Runs frames until it is done. The longest frame counts as much as the whole.</summary>
    static void Measure(string what, Func<bool> isDone)
    {
        var whole = Stopwatch.StartNew();
        double longest = 0;
        int frames = 0;
        while (!isDone() && frames < 1000)
        {
            var frame = Stopwatch.StartNew();
            App.RunFrames(1);
            longest = Math.Max(longest, frame.Elapsed.TotalMilliseconds);
            frames++;
        }
        Console.WriteLine($"  {what,-30} {whole.Elapsed.TotalMilliseconds,8:0.0} ms in {frames} frames, the longest {longest:0.0} ms");
    }
}
