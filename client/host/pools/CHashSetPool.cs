namespace Client;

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
