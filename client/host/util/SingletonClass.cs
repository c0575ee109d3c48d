namespace Client;

/// <summary>Gives the class that derives from it one instance, made at its first use.</summary>
public abstract class SingletonClass<T> where T : class, new()
{
    static T? m_instance;

    static SingletonClass() => App.OnReset(() => m_instance = null);

    public static T Instance => m_instance ??= new T();
}
