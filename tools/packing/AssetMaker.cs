/*
 * Picks a way of making by the ending of the source's name: descriptions are turned into generated
 * files, and endings without a case pass through under their own name. Make runs MakeFiles and
 * sends every resulting ".glb" through SimplerForms. Models and scatters also depend on their
 * neighbours, because FindLand gathers the ground from the whole bundle. Some results are lazy, so
 * their work and exceptions come only when BundleMaker enumerates them inside its try.
 */
using System.Text;
using Engine.UI;

namespace Tools;

/// <summary>Turns a source into the files that lie in a bundle. Most are packed as they are.</summary>
static class AssetMaker
{
    /// <param name="bundle">What is packed with it: things of a scene stand on its ground.</param>
    public static IEnumerable<(string Name, byte[] Bytes)> Make(string name, SourceFile file, BundlePlan bundle, ContentValues values) =>
        MakeFiles(name, file, bundle, values).Select(made => made.Name.EndsWith(".glb", StringComparison.Ordinal)
            ? made with { Bytes = SimplerForms.AddTo(made.Name, made.Bytes, values) } : made);

    static IEnumerable<(string Name, byte[] Bytes)> MakeFiles(string name, SourceFile file, BundlePlan bundle, ContentValues values)
    {
        string stem = name[..^Path.GetExtension(name).Length];
        switch (Path.GetExtension(name))
        {
            case ".model":
                return ModelFiles.Make(stem, file.Text, values, FindLand(bundle));
            case ".scatter":
                return [(stem + ".object", ScatterFiles.Make(stem, file.Text, values, FindLand(bundle)))];
            case ".paths":
                return PathPlan.Read(file, values) is { } plan
                    ? [(stem + ".bytes", PathMaker.Make(plan, bundle.Measured.Select(measured => measured.Path), values))] : [];
            case ".painting":
                // All painters in one file share a single name, so a second one makes the same
                // ".png" again, which BundleMaker reports as a duplicate.
                return SourceText.Read(file.Text, values).Select(line => Described<PicturePainter>.Read(line, values)).OfType<PicturePainter>()
                    .Select(painter => (stem + ".png", painter.Paint()));
            case ".sound":
                return SoundFiles.Make(file.Text, values) is { } wav ? [(stem + ".wav", wav)] : [];
            case ".font":
                // The result depends on the machine, which is why KeyOf puts the path and length
                // of the font into the key.
                if (FindFont(file) is { } font)
                    return [(stem + ".ttf", File.ReadAllBytes(font))];
                values.Report(1, "this machine has none of these fonts; on Debian install fonts-wqy-microhei");
                return [];
            case ".lua":
                string cipher = EncryptHelper.DesEncrypt(file.Text, BuildSettings.Identifier);
                // The old ending stays: "ai/walk.lua" becomes "ai/walk.lua.bytes". ASCII turns
                // other characters into "?", so the cipher has to be plain ASCII text.
                return [(name + ".bytes", Encoding.ASCII.GetBytes(cipher))];
            default:
                return [(name, file.Bytes)];
        }
    }

    /// <summary>Changes whenever what <see cref="Make"/> gives may change.</summary>
    public static string KeyOf(SourceFile file) => Path.GetExtension(file.Path) switch
    {
        ".font" when FindFont(file) is { } font => $"{file.Key} {font} {new FileInfo(font).Length}",
        _ => file.Key,
    };

    /// <summary>The file lists fonts by their names; the first one that this machine has is taken.</summary>
    static string? FindFont(SourceFile list) => Fonts.Find(list.Text.Split('\n', StringSplitOptions.TrimEntries));

    /// <summary>The finest ground comes first.</summary>
    static Land FindLand(BundlePlan bundle)
    {
        // The text search only spares parsing of other models; OfType decides. Mistakes go into a
        // list that is dropped, since making the model itself reports them.
        var grounds = bundle.Sources.Where(source => source.Name.EndsWith(".model", StringComparison.Ordinal) && source.File.Text.Contains("\nground "))
            .Select(source => ModelFiles.Read(source.File.Text, new ContentValues(source.Name, []), [])).OfType<Ground>().OrderBy(ground => ground.Cell).ToList();
        // Needs the finished list: a lazy query would read new grounds for Land, and those would
        // not be formed.
        grounds.ForEach(ground => ground.Form());
        return new Land(grounds);
    }
}
