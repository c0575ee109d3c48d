namespace Client;

/// <summary>Takes each packet that the servers sent to the one <see cref="DataProcess"/>.</summary>
public sealed class SocketCommand : Command
{
    static DataProcess? mDP;

    static SocketCommand() => App.OnReset(() => mDP = null);

    static DataProcess Process => mDP ??= new DataProcess();

    public override void Execute(Message message) => Process.Execute(message);

    public static void SetLimit(bool limit) => Process.SetConnLimit(limit);

    public static bool GetLimit() => Process.GetConnLimit();
}
