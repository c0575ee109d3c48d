namespace Client;

// The file functions as scripts get them. Scripts are downloaded, so they reach saved files and the content and nothing else
// of the machine; anything else is logged and has the result of an operation that failed.
static partial class Util
{
    [LuaBound]
    public static int WriteContentToFile(LuaCall call)
    {
        if (MayReach(call.Get<string?>(1)))
            WriteContentToFile(call.Get<string>(1), call.Get<string>(2), call.Get<bool>(3));
        return 0;
    }

    [LuaBound]
    public static int ReadFileContent(LuaCall call) =>
        call.Return(MayReach(call.Get<string?>(1)) ? ReadFileContent(call.Get<string>(1), call.Get<bool>(2)) : "");

    [LuaBound]
    public static int DeleteFile(LuaCall call)
    {
        if (MayReach(call.Get<string?>(1)))
            DeleteFile(call.Get<string>(1));
        return 0;
    }

    [LuaBound]
    public static int IsExistFile(LuaCall call) => call.Return(MayReach(call.Get<string?>(1)) && IsExistFile(call.Get<string>(1)));

    /// <summary>Nothing happens when the folder is missing.</summary>
    [LuaBound]
    public static int DeleteDir(LuaCall call)
    {
        if (MayReach(call.Get<string?>(1)))
            DeleteDir(call.Get<string>(1), call.Get<bool>(2));
        return 0;
    }

    [LuaBound]
    public static int CheckDirectory(LuaCall call) =>
        call.Return(MayReach(call.Get<string?>(1)) && CheckDirectory(call.Get<string>(1), call.Get<bool>(2)));

    /// <summary>The files of a folder that fit a pattern such as "*.txt".</summary>
    /// <param name="isIncludeChildDir">Those in folders below too.</param>
    [LuaBound]
    public static int GetAllFilePath(LuaCall call)
    {
        string? folder = call.Get<string?>(1), pattern = call.Get<string?>(2);
        bool mayReach = MayReach($"{folder}/{pattern}"); // a pattern can lead elsewhere too
        return call.Return(mayReach ? GetAllFilePath(folder!, pattern!, call.Get<bool>(3)) : []);
    }

    [LuaBound]
    public static int CopyDirectory(LuaCall call) => call.Return(MayCopy(call) && CopyDirectory(call.Get<string>(1), call.Get<string>(2)));

    /// <summary>Copies the files of a folder, but not what lies in folders there. Both names end in "/".</summary>
    [LuaBound]
    public static int CopyFiles(LuaCall call)
    {
        if (MayCopy(call))
            CopyFiles(call.Get<string>(1), call.Get<string>(2));
        return 0;
    }

    /// <summary>What md5 would give for the content of a file. One that cannot be read is an error.</summary>
    [LuaBound]
    public static int md5file(LuaCall call) => MayReach(call.Get<string?>(1))
        ? call.Return(md5file(call.Get<string>(1)))
        : throw new IOException("md5file() fail, error:the file is closed to scripts");

    /// <summary>Names of files are put behind the target as it is, so one without "/" at its end leads beside the folder.</summary>
    static bool MayCopy(LuaCall call) => MayReach(call.Get<string?>(1) + "/file") && MayReach(call.Get<string?>(2) + "file");

    static bool MayReach(string? path)
    {
        if (path != null && (Folders.IsInside(Folders.Persistent, path) || Folders.IsInside(Folders.Packaged, path)))
            return true;
        EngineLog.Error($"A script may not reach \"{path}\": only saved files and content are open to it.");
        return false;
    }
}
