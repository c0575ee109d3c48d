namespace Client;

/// <summary>The one facade of the application.</summary>
public sealed class AppFacade : Facade
{
    const string StartUpMessage = "StartUp";

    static AppFacade? instance;

    static AppFacade() => App.OnReset(() => instance = null);

    public static AppFacade Instance => instance ??= new AppFacade();

    /// <summary>All managers are there. Stays set when the first scene is entered again.</summary>
    public bool IsInit { get; set; }

    protected override void InitFramework()
    {
        base.InitFramework();
        RegisterCommand(StartUpMessage, typeof(StartUpCommand));
    }

    /// <summary>Adds the managers, once.</summary>
    public void StartUp()
    {
        Send(StartUpMessage);
        RemoveCommand(StartUpMessage);
    }
}
