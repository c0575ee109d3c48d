using System.Diagnostics.CodeAnalysis;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using System.Text;

[assembly: DisableRuntimeMarshalling]

namespace Engine.Lua.Native;

enum LuaType
{
    None = -1, Nil, Boolean, LightUserdata, Number, String, Table, Function, Userdata, Thread, Cdata = 10,
}

/// <summary>
/// LuaJIT's C functions under their own names.
/// Only functions that cannot raise a Lua error are declared here, apart from running out of memory: a Lua error jumps
/// over managed frames and ends the process. Whatever needs metamethods goes through <see cref="lua_pcall"/>.
/// </summary>
static unsafe class LuaApi
{
    public const string Library = "luajit";

    public const int Registry = -10000;
    public const int Globals = -10002;
    public const int Upvalue1 = -10003;
    public const int Upvalue2 = -10004;
    public const int AllResults = -1;

    // What lua_gc is asked for.
    public const int CollectAll = 2, CountKilobytes = 3, CountRemainingBytes = 4;

    [DllImport(Library)] public static extern nint luaL_newstate();
    [DllImport(Library)] public static extern void lua_close(nint L);
    [DllImport(Library)] public static extern void luaL_openlibs(nint L);
    [DllImport(Library)] public static extern int luaL_loadbufferx(nint L, byte* code, nint length, byte* name, byte* mode);
    [DllImport(Library)] public static extern int lua_pcall(nint L, int arguments, int results, int handler);
    [DllImport(Library)] public static extern int lua_gc(nint L, int what, int data);

    [DllImport(Library)] public static extern void lua_pushlstring(nint L, byte* text, nint length);
    [DllImport(Library)] public static extern void lua_pushcclosure(nint L, nint function, int upvalues);
    [DllImport(Library)] public static extern void lua_createtable(nint L, int list, int fields);
    [DllImport(Library)] public static extern nint lua_newuserdata(nint L, nint size);

    /// <summary>Raises for a key that is not in the table: use it only while nothing else can touch the table.</summary>
    [DllImport(Library)] public static extern int lua_next(nint L, int index);

    /// <summary>Raises at the stack's absolute limit: use it only through <see cref="LuaHost.Reserve"/>.</summary>
    [DllImport(Library)] public static extern int lua_checkstack(nint L, int slots);

    /// <summary>Turns a number on the stack into text in place: give it a copy of the value.</summary>
    [DllImport(Library)] public static extern byte* lua_tolstring(nint L, int index, nint* length);

    // The functions below neither start Lua's collector nor run Lua code, so the switch to "native code" that .NET makes
    // around each call may be left out (4-5 ns each). With any other function that would be fatal: the collector calls back.

    [DllImport(Library), SuppressGCTransition] public static extern int lua_gettop(nint L);
    [DllImport(Library), SuppressGCTransition] public static extern void lua_settop(nint L, int index);
    [DllImport(Library), SuppressGCTransition] public static extern LuaType lua_type(nint L, int index);
    [DllImport(Library), SuppressGCTransition] public static extern int lua_isnumber(nint L, int index);
    [DllImport(Library), SuppressGCTransition] public static extern double lua_tonumber(nint L, int index);
    [DllImport(Library), SuppressGCTransition] public static extern nint lua_tointeger(nint L, int index);
    [DllImport(Library), SuppressGCTransition] public static extern int lua_toboolean(nint L, int index);
    [DllImport(Library), SuppressGCTransition] public static extern nint lua_touserdata(nint L, int index);
    [DllImport(Library), SuppressGCTransition] public static extern nint lua_topointer(nint L, int index);
    [DllImport(Library), SuppressGCTransition] public static extern nint lua_objlen(nint L, int index);
    [DllImport(Library), SuppressGCTransition] public static extern int lua_getmetatable(nint L, int index);
    [DllImport(Library), SuppressGCTransition] public static extern int lua_setmetatable(nint L, int index);
    [DllImport(Library), SuppressGCTransition] public static extern int lua_setfenv(nint L, int index);
    [DllImport(Library), SuppressGCTransition] public static extern void lua_pushnil(nint L);
    [DllImport(Library), SuppressGCTransition] public static extern void lua_pushnumber(nint L, double value);
    [DllImport(Library), SuppressGCTransition] public static extern void lua_pushinteger(nint L, nint value);
    [DllImport(Library), SuppressGCTransition] public static extern void lua_pushboolean(nint L, int value);
    [DllImport(Library), SuppressGCTransition] public static extern void lua_pushlightuserdata(nint L, nint value);
    [DllImport(Library), SuppressGCTransition] public static extern void lua_pushvalue(nint L, int index);
    [DllImport(Library), SuppressGCTransition] public static extern void lua_remove(nint L, int index);
    [DllImport(Library), SuppressGCTransition] public static extern void lua_insert(nint L, int index);
    [DllImport(Library), SuppressGCTransition] public static extern void lua_rawget(nint L, int index);
    [DllImport(Library), SuppressGCTransition] public static extern void lua_rawgeti(nint L, int index, int key);
    [DllImport(Library), SuppressGCTransition] public static extern void lua_rawset(nint L, int index);
    [DllImport(Library), SuppressGCTransition] public static extern void lua_rawseti(nint L, int index, int key);
    [DllImport(Library), SuppressGCTransition] public static extern int luaL_ref(nint L, int table);

    /// <summary>The bytes of a value that is known to be a string, which needs no conversion.</summary>
    public static ReadOnlySpan<byte> StringBytes(nint L, int index)
    {
        nint length;
        byte* bytes = StringPointer(L, index, &length);
        return new ReadOnlySpan<byte>(bytes, checked((int)length));
    }

    [DllImport(Library, EntryPoint = "lua_tolstring"), SuppressGCTransition]
    static extern byte* StringPointer(nint L, int index, nint* length);

    public static void Pop(nint L, int count = 1) => lua_settop(L, -count - 1);
}

/// <summary>
/// Loads the LuaJIT library once per process, at a place where its compiled code finds memory.
/// LuaJIT puts machine code within 1 GB of its own library. Beside the other libraries that range is nearly always taken
/// by .NET; when no room is left, every loop tries to compile, fails and crawls. So the library is steered into a wide gap.
/// </summary>
static unsafe class LuaLibrary
{
    const string FileName = "libluajit-5.1.so.2";
    const string Missing = FileName + " is missing: install the Debian package libluajit-5.1-2";

    // Imports without a GC transition are bound when the calling method is compiled, before any code of ours could run.
    [ModuleInitializer]
    [SuppressMessage("Usage", "CA2255", Justification = "The library must be in place before the first method that uses it is compiled.")]
    internal static void Load()
    {
        nint library = OperatingSystem.IsLinux() ? LoadWithRoom() : 0;
        if (library != 0)
            LetStackGrow();
        NativeLibrary.SetDllImportResolver(typeof(LuaLibrary).Assembly, (name, _, _) =>
            name != LuaApi.Library ? 0 : library != 0 ? library : throw new DllNotFoundException(Missing));
    }

    static nint LoadWithRoom()
    {
        const int now = 0x002, global = 0x100; // global: the Lua modules use LuaJIT's symbols without naming the library
        var blocked = BlockOtherGaps();
        try
        {
            fixed (byte* name = Encoding.UTF8.GetBytes(FileName + "\0"))
                return dlopen(name, now | global);
        }
        finally
        {
            foreach (var (address, size) in blocked)
                munmap(address, size);
        }
    }

    /// <summary>Finds a gap of 32 GB and fills every other gap that the system would choose before its lower half.</summary>
    static List<(nint Address, nint Size)> BlockOtherGaps()
    {
        const int mostBlocks = 5000;
        var blocked = new List<(nint, nint)>();
        nint half = (nint)16 << 30;
        nint room = Map(2 * half);
        if (room == Failed)
            return blocked;

        munmap(room, half);
        blocked.Add((room + half, half));
        foreach (int size in (ReadOnlySpan<int>)[256 << 20, 16 << 20, 1 << 20, 256 << 10])
        {
            while (blocked.Count < mostBlocks)
            {
                nint address = Map(size);
                if (address == Failed)
                    break;
                if (address < room + half)
                {
                    munmap(address, size); // it fell into the room itself: no higher gap of this size is left
                    break;
                }
                blocked.Add((address, size));
            }
        }
        return blocked;
    }

    /// <summary>
    /// Lua ends endless recursion after some 5,000 calls. Through "gsub" or a pattern's function each takes 10 KB of the
    /// machine's stack, which would end the process first. The main thread's stack may grow while the program runs.
    /// </summary>
    static void LetStackGrow()
    {
        const int stack = 3;
        const nuint wanted = 120 << 20;
        var limit = default(Limit);
        if (getrlimit(stack, &limit) == 0 && limit.Current < wanted)
        {
            limit.Current = nuint.Min(wanted, limit.Most);
            _ = setrlimit(stack, &limit);
        }
    }

    struct Limit
    {
        public nuint Current, Most;
    }

    const nint Failed = -1;

    /// <summary>Reserves address space only; no memory is used.</summary>
    static nint Map(nint size)
    {
        const int noAccess = 0, privateAnonymousUnreserved = 0x4022;
        return mmap(0, size, noAccess, privateAnonymousUnreserved, -1, 0);
    }

    [DllImport("libc")] static extern nint mmap(nint address, nint length, int protection, int flags, int file, nint offset);
    [DllImport("libc")] static extern int munmap(nint address, nint length);
    [DllImport("libc")] static extern nint dlopen(byte* file, int flags);
    [DllImport("libc")] static extern int getrlimit(int resource, Limit* limit);
    [DllImport("libc")] static extern int setrlimit(int resource, Limit* limit);
}
