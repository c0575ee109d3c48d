namespace Engine;

/// <summary>
/// Reads files of this machine by path or address: "file://…", "file:///…", and "jar:file://…!/assets/…", which is how a
/// phone names what was packaged with the program.
/// </summary>
public static class LocalReader
{
    const string PackagedStart = "jar:file://", PackagedFolder = "!/assets/", FileStart = "file://";

    /// <summary>The plain path of an address; nothing when it leads out of the packaged folder.</summary>
    public static string? PathOf(string address)
    {
        if (address.StartsWith(PackagedStart, StringComparison.Ordinal))
        {
            int at = address.IndexOf(PackagedFolder, StringComparison.Ordinal);
            return at < 0 ? null : Folders.Inside(Folders.Packaged, address[(at + PackagedFolder.Length)..].TrimStart('/'));
        }
        return address.StartsWith(FileStart, StringComparison.Ordinal) ? address[FileStart.Length..] : address;
    }

    /// <summary>Reads on another thread. The result is an array of bytes, or there is an error text.</summary>
    public static Operation Read(string address)
    {
        var operation = new Operation();
        App.Form.Workers.Run(() =>
        {
            if (TryRead(address, out byte[] bytes, out string error))
                operation.Finish(bytes);
            else
                operation.Fail(error);
        });
        return operation;
    }

    /// <summary>Copies on another thread, so that there is a whole file or none. The result is the path, or there is an error text.</summary>
    public static Operation Copy(string address, string path)
    {
        var operation = new Operation();
        App.Form.Workers.Run(() =>
        {
            if (!TryRead(address, out byte[] bytes, out string error))
            {
                operation.Fail(error);
                return;
            }
            try
            {
                Files.Replace(path, bytes);
                operation.Finish(path);
            }
            catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
            {
                operation.Fail(failure.Message);
            }
        });
        return operation;
    }

    public static bool TryRead(string address, out byte[] bytes, out string error)
    {
        (bytes, error) = ([], "");
        try
        {
            if (PathOf(address) is { } path)
                bytes = File.ReadAllBytes(path);
            else
                error = $"{address} is no address of a local file";
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException or ArgumentException or NotSupportedException)
        {
            error = failure.Message;
        }
        return error == "";
    }
}
