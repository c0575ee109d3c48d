namespace Engine;

public static partial class Device
{
    const string IdKey = "device-id";

    static (string Vendor, string Name)? graphics;
    static int? cores;
    static string? model;

    /// <summary>Of the graphics: told by the window that draws; a phone is a strong one.</summary>
    public static string GraphicsVendor { get => graphics?.Vendor ?? (IsPhone ? "ARM" : Draw.Painter?.CardMaker ?? ""); set => graphics = (value, GraphicsName); }

    public static string GraphicsName { get => graphics?.Name ?? (IsPhone ? "Mali-G78" : Draw.Painter?.CardName ?? ""); set => graphics = (GraphicsVendor, value); }

    public static int Cores { get => cores ?? (IsPhone ? 8 : Environment.ProcessorCount); set => cores = value; }

    public static string Model { get => model ?? Kind.ToString(); set => model = value; }

    /// <summary>A random text that stays the same for this installation.</summary>
    public static string UniqueId
    {
        get
        {
            string id = Settings.Get(IdKey, "");
            if (id == "")
                Settings.Set(IdKey, id = string.Concat(Enumerable.Range(0, 4).Select(_ => Chance.NewSeed().ToString("x8"))));
            return id;
        }
    }

    static void ResetFacts() => (graphics, cores, model) = (null, null, null);
}
