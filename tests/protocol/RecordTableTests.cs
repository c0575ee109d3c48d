using Client.Generator;

namespace Tests.Protocol;

public class RecordTableTests
{
    [Theory]
    [InlineData("A\n  int8 a\nB\n  A first\n  A[] more  # good\n  uint32[] numbers\n  string key nolog", "")]
    [InlineData("A\n  int9 a", "t.records(2): there is no type int9: neither a value's nor a record's name")]
    [InlineData("A\n  int8[] a", "t.records(2): there is no type int8[]: neither a value's nor a record's name")]
    [InlineData("A\n  B[] a", "t.records(2): there is no type B[]: neither a value's nor a record's name")]
    [InlineData("A\n  int8 a\n# again\nA\n  int8 a", "t.records(4): there is a record A already, in t.records(1)")]
    [InlineData("A\n  int8 a\n  int16 a", "t.records(3): A has a field a already")]
    [InlineData("A\n  int8 a\n  int8 b secret", "t.records(3): a field is a type, a key and perhaps the mark nolog")]
    [InlineData("A", "t.records(1): A has no fields")]
    [InlineData("  int8 a", "t.records(1): a field stands before the first record")]
    [InlineData("A\n  int8 a\n  B b\nB\n  A[] a", "t.records(3): A contains itself through b; t.records(5): B contains itself through a")]
    public void Mistakes_are_told_with_their_line(string text, string mistakes)
    {
        var found = new List<string>();
        var reader = new RecordReader((path, line, mistake) => found.Add($"{path}({line}): {mistake}"));
        reader.Read("t.records", text);
        reader.Check();
        Assert.Equal(mistakes, string.Join("; ", found));
    }
}
