using System.Security.Cryptography;
using System.Text;

namespace Client;

static partial class Util
{
    /// <summary>Replaces the file, which stays as it was when the writing fails. Empty content deletes it.</summary>
    public static void WriteContentToFile(string path, string content, bool isEncrypt)
    {
        try
        {
            if (content == "")
            {
                DeleteFile(path);
                return;
            }
            string text = isEncrypt ? EncryptHelper.DesEncrypt(content, GameConst.AppPackageName) : content;
            if (text == "")
                throw new IOException("the content could not be encrypted");
            Engine.Files.Replace(path, Encoding.UTF8.GetBytes(text));
        }
        catch (IOException error)
        {
            EngineLog.Error($"Util.WriteContentToFile-->error:{error.Message}  filePath:{path}");
        }
    }

    /// <summary>The empty text when the file is missing or cannot be read.</summary>
    public static string ReadFileContent(string path, bool isEncrypt)
    {
        try
        {
            if (!File.Exists(path))
                return "";
            byte[] bytes = File.ReadAllBytes(path);
            if (!isEncrypt)
                return Encoding.UTF8.GetString(bytes);
            string text = Engine.Files.ToText(bytes);
            return text == "" || text[0] == '{' || EncryptHelper.DesDecryptToBytes(text, GameConst.AppPackageName) is not { } plain
                ? ""
                : Encoding.UTF8.GetString(plain);
        }
        catch (Exception error)
        {
            EngineLog.Error($"Util.ReadFileContent-->error:{error.Message}  filePath:{path}");
            return "";
        }
    }

    public static void DeleteFile(string path)
    {
        if (File.Exists(path))
            File.Delete(path);
    }

    public static bool IsExistFile(string path) => File.Exists(path);

    /// <param name="recursive">Whether what lies in the folder goes too. Without it, one that is not empty stays.</param>
    public static void DeleteDir(string folder, bool recursive)
    {
        if (Directory.Exists(folder))
            Directory.Delete(folder, recursive);
    }

    /// <summary>Whether the folder was there before the call.</summary>
    public static bool CheckDirectory(string folder, bool isAutoCreate)
    {
        if (Directory.Exists(folder))
            return true;
        if (isAutoCreate)
            Directory.CreateDirectory(folder);
        return false;
    }

    public static string[] GetAllFilePath(string folder, string pattern, bool isIncludeChildDir) => Directory.Exists(folder)
        ? Directory.GetFiles(folder, pattern, isIncludeChildDir ? SearchOption.AllDirectories : SearchOption.TopDirectoryOnly)
        : [];

    /// <summary>Copies a folder with all below it. Both names end in "/".</summary>
    public static bool CopyDirectory(string source, string target)
    {
        if (!Directory.Exists(source))
            return false;
        Directory.CreateDirectory(target);
        CopyFiles(source, target);
        bool isWhole = true;
        foreach (string folder in Directory.GetDirectories(source))
            isWhole &= CopyDirectory(folder + "/", target + folder[source.Length..] + "/");
        return isWhole;
    }

    public static void CopyFiles(string source, string target)
    {
        foreach (string file in Directory.GetFiles(source))
            File.Copy(file, target + file[source.Length..], overwrite: true);
    }

    public static string md5file(string path)
    {
        try
        {
            using var file = File.OpenRead(path);
            return Convert.ToHexStringLower(MD5.HashData(file));
        }
        catch (Exception error)
        {
            throw new IOException("md5file() fail, error:" + error.Message, error);
        }
    }
}
