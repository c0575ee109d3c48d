namespace Client;

/// <summary>Loads scenes.</summary>
[LuaBound]
public sealed partial class SceneManager : Manager
{
    readonly Queue<int> sceneIDQueue = [];

    /// <summary>The resource manager hands over a scene on its way, which goes in as soon as it can.</summary>
    public void ShowProgressValue(SceneLoad op, bool isAdditive, string levelName) => op.AllowActivation = true;

    /// <summary>The id of the next scene to add, 0 when none waits.</summary>
    public int GetNextLoadScene() => sceneIDQueue.TryDequeue(out int id) ? id : 0;

    /// <summary>Queues a scene to add, once.</summary>
    public void AddSceneID(int sceneID)
    {
        if (!sceneIDQueue.Contains(sceneID))
            sceneIDQueue.Enqueue(sceneID);
    }

    /// <summary>Loads a scene that came with the program, and does nothing else.</summary>
    public void LoadBuiltInScene(string name, bool additive) => Scenes.Load(name, additive);
}
