/*
 * Holds one entry for each object noticed. Add starts or renews an entry, and the frame step
 * counts its seconds down and drops it once they run out.
 */
namespace Client;

/// <summary>Remembers for some seconds what was noticed.</summary>
[InContent]
public sealed class QVSenseMemory : Component
{
    /// <summary>In seconds.</summary>
    public float memoryTime = 4;

    public readonly List<QVMemoryItem> memoryList = [];

    public void Add(SceneObject go, E_SensorType sensorType)
    {
        var known = memoryList.Find(item => item.go == go);
        // An object noticed again keeps its entry and gets the full time back; the latest sense
        // replaces the earlier one.
        if (known == null)
            memoryList.Add(known = new QVMemoryItem { go = go });
        (known.lastMemoryTime, known.memoryTimeLife, known.sensorType) = (Clock.Now, memoryTime, sensorType);
    }

    protected override void OnFrame()
    {
        // Backwards, because RemoveAt shifts the later entries down and a forward loop would skip
        // one.
        for (int i = memoryList.Count - 1; i >= 0; i--)
        {
            if ((memoryList[i].memoryTimeLife -= Clock.Delta) <= 0)
                memoryList.RemoveAt(i);
        }
    }
}

public sealed class QVMemoryItem
{
    public required SceneObject go;
    public float lastMemoryTime;
    /// <summary>Seconds until it is forgotten.</summary>
    public float memoryTimeLife;
    public E_SensorType sensorType;
}
