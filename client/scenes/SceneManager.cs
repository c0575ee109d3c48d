namespace Client;

/// <summary>Loads scenes.</summary>
[LuaBound]
public sealed partial class SceneManager : Manager
{
    /// <summary>Loads a scene that came with the program, and does nothing else.</summary>
    public void LoadBuiltInScene(string name, bool additive) => Scenes.Load(name, additive);
}
