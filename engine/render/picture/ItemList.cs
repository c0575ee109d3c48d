namespace Engine;

/// <summary>One part of a model that is seen, or a cloud of particles.</summary>
/// <param name="Simpler">For figures so small that fewer triangles do: which of <see cref="Mesh.Simpler"/>, counted from 1.</param>
readonly record struct PictureItem(Renderer View, int Part, float Distance, int Simpler = 0);

/// <summary>Items with the numbers by which they are sorted. It grows to what a scene needs and stays so.</summary>
sealed class ItemList
{
    ulong[] keys = new ulong[256];
    PictureItem[] items = new PictureItem[256];
    int count;

    public ReadOnlySpan<PictureItem> Items => items.AsSpan(0, count);
    public ReadOnlySpan<ulong> Keys => keys.AsSpan(0, count);

    public void Clear()
    {
        // what is gone must not be kept alive
        Array.Clear(items, 0, count);
        count = 0;
    }

    public void Add(ulong key, in PictureItem item)
    {
        if (count == keys.Length)
        {
            Array.Resize(ref keys, count * 2);
            Array.Resize(ref items, count * 2);
        }
        (keys[count], items[count]) = (key, item);
        count++;
    }

    public void Sort() => Array.Sort(keys, items, 0, count);
}
