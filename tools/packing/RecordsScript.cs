using System.Text;

namespace Tools;

/// <summary>
/// The records of the protocol for the scripts, "Protocol/Records.lua": by name a list of fields in the order in which they
/// travel, each { name, type }. The type of a record or a list of them is the record's name.
/// </summary>
static class RecordsScript
{
    public static SourceFile Make()
    {
        var script = new StringBuilder("return {\n");
        foreach (var record in Records.All())
        {
            script.Append($"  {record.Name} = {{\n");
            foreach (var field in record.Fields)
            {
                string type = field.Record?.Name ?? (field.Type == WireType.NumberList ? "uint32" : field.Type.ToString().ToLowerInvariant());
                string list = field.Type is WireType.RecordList or WireType.NumberList ? ", list = true" : "";
                script.Append($"    {{ \"{field.Key}\", \"{type}\"{list}{(field.IsSecret ? ", secret = true" : "")} }},\n");
            }
            script.Append("  },\n");
        }
        return new SourceFile("scripts/Protocol/Records.lua", Encoding.UTF8.GetBytes(script.Append("}\n").ToString()));
    }
}
