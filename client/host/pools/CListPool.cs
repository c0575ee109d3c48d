namespace Client;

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
