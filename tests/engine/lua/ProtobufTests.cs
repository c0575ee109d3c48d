using Engine.Lua.Protobuf;
using Google.Protobuf;
using Google.Protobuf.Reflection;

namespace Tests.Lua;

public sealed class ProtobufTests : IDisposable
{
    static readonly byte[] Schema = File.ReadAllBytes(Repository.Root + "/tests/engine/lua/Samples/items.pb");
    static readonly byte[] Message = File.ReadAllBytes(Repository.Root + "/tests/engine/lua/Samples/items.bin"); // made by protoc

    readonly LuaHost host = new();

    public ProtobufTests()
    {
        PbModule.Open(host);
        host.Run("pb = require 'pb' function Load(schema, message) assert(pb.load(schema)) Bytes = message end");
        host.Call("Load", Schema, Message);
    }

    public void Dispose() => host.Dispose();

    [Theory]
    [InlineData("id", "7")]
    [InlineData("name", "Schwert ä")]
    [InlineData("count", "-5")]
    [InlineData("table.concat(tags, ' ')", "1 300 -2")]
    [InlineData("table.concat(loose, ' ')", "8 9")]
    [InlineData("place.x + place.y", "6.5")]
    [InlineData("#path .. path[1].y .. path[2].y", "2010000000000")]
    [InlineData("kind .. table.concat(kinds)", "SHIELDSWORDNONE")]
    [InlineData("bound", "true")]
    [InlineData("weight", "1.5")]
    [InlineData("owner", "18446744073709551610ULL")]
    [InlineData("shift", "-9")]
    [InlineData("far_shift", "-9007199254740995LL")]
    [InlineData("f32", "4000000000")]
    [InlineData("f64", "9007199254740995ULL")]
    [InlineData("s32 + s64", "-15")]
    [InlineData("#raw .. raw:byte(2)", "2255")]
    [InlineData("prices.tea", "12")]
    [InlineData("visits['18446744073709551610'].x", "3")]
    [InlineData("tostring(heal) .. curse .. level", "nil0")]
    [InlineData("inner.inner.notes[1]", "deep")]
    [InlineData("#notes", "2")]
    public void Bytes_of_protoc_are_read(string expression, string expected) => Assert.Equal(expected,
        host.Run($"local item = pb.decode('game.Item', Bytes) setmetatable(item, {{ __index = _G }}) return load([==[return tostring({expression})]==], 'x', 't', item)()")![0]);

    [Fact]
    public void What_was_read_is_written_as_protoc_wrote_it() =>
        Assert.Equal([true], host.Run("return pb.encode('game.Item', pb.decode('game.Item', Bytes)) == Bytes"));

    /// <summary>A file descriptor is itself a message, with another writer to compare with.</summary>
    [Fact]
    public void Messages_of_another_library_survive_the_round_trip()
    {
        var set = new FileDescriptorSet();
        foreach (var file in new[] { DescriptorReflection.Descriptor, Google.Protobuf.WellKnownTypes.StructReflection.Descriptor })
            set.File.Add(FileDescriptorProto.Parser.ParseFrom(file.SerializedData));

        host.Run("function Copy(schema, type) assert(pb.load(schema)) return pb.encode(type, pb.decode(type, schema)) end");
        using var copy = host.FindFunction("Copy")!;
        byte[] bytes = set.ToByteArray();
        Assert.Equal(bytes, copy.Begin().With(bytes).With("google.protobuf.FileDescriptorSet").Run<byte[]>());
    }

    [Theory]
    [InlineData("pb.decode('game.Item', '')", "id=0 name= place=nil tags=table level=nil kind=NONE")]
    [InlineData("pb.option 'no_default_values' pb.decode('game.Item', '')", "id=nil name=nil place=nil tags=nil level=nil kind=nil")]
    [InlineData("pb.option 'enum_as_value' pb.option 'decode_default_message' pb.decode('game.Item', '')", "id=0 name= place=table tags=table level=nil kind=0")]
    [InlineData("pb.defaults 'game.Item'", "id=0 name= place=nil tags=table level=0 kind=NONE")]
    public void Options_decide_about_absent_fields(string script, string expected)
    {
        int last = script.LastIndexOf("pb.", StringComparison.Ordinal);
        string show = """
             local texts = {}
             for _, name in ipairs { 'id', 'name', 'place', 'tags', 'level', 'kind' } do
               texts[#texts + 1] = name .. '=' .. (type(item[name]) == 'table' and 'table' or tostring(item[name]))
             end
             return table.concat(texts, ' ')
            """;
        Assert.Equal(expected, host.Run($"{script[..last]} local item = {script[last..]}{show}")![0]);
    }

    [Theory]
    [InlineData("#pb.encode('game.Item', { id = 0, name = '', kind = 'NONE', bound = false, tags = {} })", "0")]
    [InlineData("#pb.encode('game.Item', { level = 0, curse = '' })", "6")]
    [InlineData("pb.decode('game.Item', pb.encode('game.Item', { owner = '#18446744073709551610', kind = 2, id = '3' })).owner", "18446744073709551610ULL")]
    [InlineData("pb.option 'int64_as_string' or pb.decode('game.Item', Bytes).owner", "#18446744073709551610")]
    [InlineData("pb.option 'int64_as_hexstring' or pb.decode('game.Item', Bytes).f64", "#0x20000000000003")]
    [InlineData("pb.enum('game.Kind', 'SHIELD') .. pb.enum('game.Kind', 1) .. tostring(pb.enum('game.Kind', 9))", "2SWORDnil")]
    [InlineData("table.concat({ pb.type 'game.Item.PricesEntry' }, ' ')", ".game.Item.PricesEntry PricesEntry map")]
    [InlineData("select(5, pb.field('game.Item', 'tags')) .. pb.field('game.Item', 23) .. select(6, pb.field('game.Item', 23))", "packedcurseeffect")]
    [InlineData("(function() local n = 0 for name in pb.fields 'game.Item' do n = n + 1 end for name in pb.types() do n = n + 100 end return n end)()", "526")]
    [InlineData("table.concat({ pb.unpack(pb.pack('vsjFb', 300, 'ab', -3, 0.5, true), 'vsjF@') }, ' ')", "300 ab -3 0.5 15")]
    public void Values_take_the_usual_forms(string expression, string expected) =>
        Assert.Equal(expected, host.Run($"return tostring({expression})")![0]);

    [Theory]
    [InlineData("pb.decode('game.Nope', '')", "type 'game.Nope' does not exist")]
    [InlineData("pb.encode('game.Item', { id = {} })", "field 'id': number expected, got table")]
    [InlineData("pb.encode('game.Item', { path = { 5 } })", "field 'path': table expected, got number")]
    [InlineData("pb.encode('game.Item', { kind = 'AXE' })", "field 'kind': .game.Kind has no value 'AXE'")]
    [InlineData("local t = {} t.inner = t pb.encode('game.Item', t)", "nested too deeply")]
    [InlineData("local s = '' for i = 1, 200 do s = '\\202\\1' .. pb.pack('s', s) end pb.decode('game.Item', s)", "nested too deeply")]
    [InlineData("for i = 1, #Bytes - 1 do pcall(pb.decode, 'game.Item', Bytes:sub(1, i)) end pb.decode('game.Item', Bytes:sub(1, -2))", "cut off")]
    [InlineData("assert(pb.load('\\255\\255'))", "")]
    public void Bad_data_is_an_error(string script, string expected) =>
        Assert.Contains(expected, Assert.Throws<LuaException>(() => host.Run(script)).Message);
}
