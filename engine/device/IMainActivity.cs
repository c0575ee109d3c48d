namespace Engine;

/// <summary>
/// What lies outside the program on a phone: channel, package updates, notch. It is called by name and answers later, with
/// a message to a scene object.
/// </summary>
public interface IMainActivity
{
    /// <summary>An unknown method is an error to the caller.</summary>
    void Call(string method, params object?[] arguments);

    T Call<T>(string method, params object?[] arguments);
}
