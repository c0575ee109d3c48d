namespace Client;

/// <summary>
/// Keeps objects of one type for use again, the oldest first. What people get wrong: an object comes out as it was given
/// back, so its type resets its own fields before. Giving one back twice does nothing.
/// </summary>
public class CObjectPool<T> where T : class, new()
{
    static readonly Queue<T> _objects = [];
    static readonly HashSet<T> Pooled = new(ReferenceEqualityComparer.Instance);

    static CObjectPool() => App.OnReset(ClearAll);

    public static T CreateObject()
    {
        lock (_objects)
        {
            if (!_objects.TryDequeue(out var item))
                return new T();
            Pooled.Remove(item);
            return item;
        }
    }

    public static void ReclaimObject(T item)
    {
        lock (_objects)
        {
            if (Pooled.Add(item))
                _objects.Enqueue(item);
        }
    }

    public static bool HasObject(T item)
    {
        lock (_objects)
            return Pooled.Contains(item);
    }

    public static void ClearAll()
    {
        lock (_objects)
        {
            _objects.Clear();
            Pooled.Clear();
        }
    }
}

/// <summary>Lists for short use. They come out empty.</summary>
public static class CListPool<T>
{
    public static List<T> CreateObject() => CObjectPool<List<T>>.CreateObject();

    public static void ReclaimObject(List<T> list)
    {
        list.Clear();
        CObjectPool<List<T>>.ReclaimObject(list);
    }
}

/// <summary>Sets for short use. They come out empty.</summary>
public static class CHashSetPool<T>
{
    public static HashSet<T> CreateObject() => CObjectPool<HashSet<T>>.CreateObject();

    public static void ReclaimObject(HashSet<T> set)
    {
        set.Clear();
        CObjectPool<HashSet<T>>.ReclaimObject(set);
    }
}
