namespace Client;

/// <summary>The settings of this build, from the file "build.settings" beside the program. Nothing here may stand in code.</summary>
public static class BuildSettings
{
    const string FileName = "build.settings";

    static readonly Dictionary<string, string> Values = Read(Path.Combine(AppContext.BaseDirectory, FileName));

    /// <summary>The application package's identifier: the key of encrypted content, and what each bundle file begins with.</summary>
    public static string Identifier => Values["identifier"];

    /// <summary>The initialisation vector of encrypted content, 8 bytes.</summary>
    public static string EncryptionVector => Values["encryption-vector"];

    /// <summary>Ends in "/".</summary>
    public static string UpdateServer => Values["update-server"];
    public static string ServerList => Values["server-list"];
    public static string DefaultLoginPassword => Values["default-password"];
    public static string ChannelAccount => Values["channel-account"];
    public static string ChannelToken => Values["channel-token"];
    public static string CrashReportsId => Values["crash-reports-id"];

    /// <summary>The web host that is connected to in order to learn the own local address; none when empty.</summary>
    public static string AddressProbe => Values["address-probe"];
    public static string LogRecipient => Values["log-recipient"];

    static Dictionary<string, string> Read(string path)
    {
        var mistakes = new List<SourceMistake>();
        var settings = SourceText.Read(File.ReadAllText(path), new SourceValues(path, mistakes));
        if (mistakes.Count > 0)
            throw new InvalidDataException(string.Join('\n', mistakes));
        return settings.ToDictionary(setting => setting.Kind, setting => setting.Plain.FirstOrDefault().Value ?? "");
    }
}
