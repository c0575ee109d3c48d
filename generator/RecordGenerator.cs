using System.Collections.Immutable;
using System.Linq;
using System.Text;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.Text;

namespace Client.Generator;

/// <summary>
/// Writes the layouts of all records in the project's table files, and a named reader and writer for each.
/// A mistake in a table stops the build at its line.
/// </summary>
[Generator]
public sealed class RecordGenerator : IIncrementalGenerator
{
    const string Extension = ".records";

#pragma warning disable RS2008 // this rule is never released: it lives and changes with the tables
    static readonly DiagnosticDescriptor Mistake = new("RECORD", "Mistake in a table of records", "{0}", "Records",
        DiagnosticSeverity.Error, isEnabledByDefault: true);
#pragma warning restore RS2008

    public void Initialize(IncrementalGeneratorInitializationContext context)
    {
        var files = context.AdditionalTextsProvider
            .Where(file => file.Path.EndsWith(Extension))
            .Select((file, stop) => (file.Path, Text: file.GetText(stop)?.ToString() ?? ""))
            .Collect();
        context.RegisterSourceOutput(files, Write);
    }

    static void Write(SourceProductionContext output, ImmutableArray<(string Path, string Text)> files)
    {
        if (files.IsEmpty)
            return;
        var reader = new RecordReader((path, line, text) => output.ReportDiagnostic(Diagnostic.Create(Mistake, At(path, line), text)));
        foreach (var (path, text) in files.OrderBy(file => file.Path, System.StringComparer.Ordinal))
            reader.Read(path, text);
        reader.Check();

        var layouts = new StringBuilder();
        var codec = new StringBuilder();
        foreach (var record in reader.Records)
        {
            string fields = string.Concat(record.Fields.Where(reader.Knows).Select(field => $",\n        {Describe(field)}"));
            layouts.Append($"    public static RecordLayout {record.Name} => field ??= new(\"{record.Name}\"{fields});\n");
            codec.Append($"    public static PacketResult Read{record.Name}(ByteBuffer buffer) => Records.{record.Name}.Read(buffer);\n");
            codec.Append($"    public static void Write{record.Name}(ByteBuffer buffer, PacketParam values) => Records.{record.Name}.Write(buffer, values);\n");
        }
        string all = string.Concat(reader.Records.Select(record => $"\n        {record.Name},"));
        output.AddSource("Records.g.cs", $$"""
            #nullable enable
            namespace Client;

            /// <summary>The layouts of all records, each made when it is first used.</summary>
            public static class Records
            {
                public static RecordLayout[] All() => [{{all}}];

            {{layouts}}}

            partial class ShareTypes
            {
            {{codec}}}

            """);
    }

    static string Describe(RecordTableField field)
    {
        string type = RecordReader.WireType(field.Type) ?? (field.IsList ? "RecordList" : "Record");
        string record = RecordReader.WireType(field.Type) == null ? ", " + field.ItemType : "";
        string secret = field.IsSecret ? ", IsSecret: true" : "";
        return $"new RecordField(\"{field.Key}\", WireType.{type}{record}{secret})";
    }

    static Location At(string path, int line)
    {
        var place = new LinePosition(line - 1, 0);
        return Location.Create(path, default, new LinePositionSpan(place, place));
    }
}
