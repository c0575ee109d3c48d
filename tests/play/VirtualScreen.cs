using System.Diagnostics;
using System.Runtime.InteropServices;

namespace Tests;

/// <summary>A screen in memory with a mouse and a keyboard that tests can use as players do.</summary>
public sealed class VirtualScreen : IDisposable
{
    readonly Process server;

    public VirtualScreen(int width, int height)
    {
        server = Start("Xvfb", $"-displayfd 1 -terminate -nolisten tcp -screen 0 {width}x{height}x24");
        string display = ":" + server.StandardOutput.ReadLine();
        Environment.SetEnvironmentVariable("DISPLAY", display); // for xdotool
        _ = SetNative("DISPLAY", display, 1); // for the window, whose library does not see .NET's own copy
    }

    /// <summary>A command of xdotool, such as "mousemove 100 200 click 1".</summary>
    public static string Do(string command)
    {
        using var tool = Start("xdotool", command);
        string answer = tool.StandardOutput.ReadToEnd();
        Assert.True(tool.WaitForExit(10_000) && tool.ExitCode == 0, $"xdotool {command} failed");
        return answer.Trim();
    }

    public void Dispose()
    {
        server.Kill();
        server.WaitForExit();
        server.Dispose();
    }

    static Process Start(string program, string arguments) =>
        Process.Start(new ProcessStartInfo(program, arguments) { RedirectStandardOutput = true, RedirectStandardError = true })!;

    [DllImport("libc", EntryPoint = "setenv")]
    static extern int SetNative(string name, string value, int overwrite);
}
