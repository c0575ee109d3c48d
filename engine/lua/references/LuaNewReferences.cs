namespace Engine.Lua;

/// <summary>
/// References made lately. Most are disposed within the same call, and a finalizer costs more than such a call: only those
/// that are still held a little later get one.
/// </summary>
sealed class LuaNewReferences
{
    /// <summary>.NET tests what is stored in an array of objects, but not in one of structs.</summary>
    struct Item
    {
        public LuaReference? Reference;
    }

    readonly Item[] items = new Item[64];
    int count;

    public void Add(LuaReference reference)
    {
        if (count == items.Length)
            Settle();
        items[count++].Reference = reference;
    }

    public void RemoveDisposed()
    {
        while (count > 0 && items[count - 1].Reference!.IsDisposed)
            items[--count].Reference = null;
    }

    public void Settle()
    {
        for (int i = 0; i < count; i++)
        {
            items[i].Reference!.AddFinalizer();
            items[i].Reference = null;
        }
        count = 0;
    }
}
