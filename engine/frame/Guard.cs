namespace Engine;

/// <summary>Calls into code of others: a failure is logged and ends that one call only.</summary>
public static class Guard
{
    public static void Run(string what, Action action)
    {
        try
        {
            action();
        }
        catch (Exception error)
        {
            EngineLog.Failure(what, error);
        }
    }

    public static void Run<T>(string what, Action<T> action, T argument)
    {
        try
        {
            action(argument);
        }
        catch (Exception error)
        {
            EngineLog.Failure(what, error);
        }
    }
}
