using System.Collections;

namespace Client;

/// <summary>Files of the game that are missing or damaged, and what the player reads about them.</summary>
static class DamagedFiles
{
    const int MostNamed = 3;

    static readonly List<string> names = [];
    static int read;

    static DamagedFiles() => App.OnReset(() =>
    {
        names.Clear();
        read = 0;
    });

    /// <summary>What cannot be opened and what to do; empty while all is well.</summary>
    public static string Advice => names.Count == 0 ? "" : $"游戏文件缺失或已损坏：{string.Join('、', names.Take(MostNamed))}{(names.Count > MostNamed ? "…" : "")}\n"
        + (Device.IsPhone ? "请在启动画面使用“修复客户端”，或重新安装游戏" : "请重新安装游戏");

    /// <summary>Each file is told once.</summary>
    public static void Tell(string path)
    {
        string name = path[(path.LastIndexOf('/') + 1)..];
        if (names.Contains(name))
            return;
        names.Add(name);
        if (read == names.Count - 1)
            LuaHelper.GetResManager()?.StartRoutine(Show());
    }

    /// <summary>Until the player has read it: other questions come first, and a change of scenes takes the box away.</summary>
    static IEnumerator Show()
    {
        while (read < names.Count)
        {
            yield return null;
            if (MessageTipPanel.IsActive() || read == names.Count)
                continue;
            int count = names.Count;
            MessageTipPanel.ShowBox(Advice, Util.QuitGame, () => read = count, "提示", MessageState.Sure_Cancel, "退 出", "继 续");
            if (!MessageTipPanel.IsActive())
                read = count;
        }
    }
}
