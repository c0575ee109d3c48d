using System.Text;

namespace Tests.Lua;

/// <summary>The game's own scripts, read from their sources.</summary>
public sealed class GameScriptTests : EngineTest
{
    sealed class Sources : ILuaFileSource
    {
        static readonly byte[] Records = global::Tools.RecordsScript.Make().Bytes;

        public byte[]? ReadFile(string name)
        {
            string path = $"{Repository.Content}/{(name.StartsWith("Tables/") ? name.Replace("Tables/", "tables/") : "scripts/" + name)}.lua";
            return name == "Protocol/Records" ? Records : File.Exists(path) ? File.ReadAllBytes(path) : null;
        }

        public string DescribeSearch(string name) => $"\n\tno file '{name}'";
    }

    readonly LuaHost host = new(new Sources());

    public GameScriptTests()
    {
        Engine.LuaBindings.Register(host);
        Client.LuaBindings.Register(host);
        host.RunFile("Base");
        host.RunFile("Main");
    }

    public override void Dispose()
    {
        host.Dispose();
        base.Dispose();
    }

    [Fact]
    public void Every_script_and_table_can_be_read()
    {
        foreach (string file in Directory.EnumerateFiles(Repository.Content, "*.lua", SearchOption.AllDirectories))
            host.Load(File.ReadAllBytes(file), "@" + file).Dispose();
    }

    [Fact]
    public void Messages_travel_as_the_host_reads_them()
    {
        host.Run("""
            Codec, Messages = require 'Protocol.Codec', require 'Protocol.Messages'
            function Write(name, body) local b = ByteBuffer() Codec.Write(b, Messages[name].body, body) b:ResetPosition() return b end
            """);
        var buffer = (ByteBuffer)host.Run("return Write('EnterGate', { data = { login = '云', session = 7, client_id = 9 } })")![0]!;
        var session = ShareTypes.ReadGAME_SESSION(buffer);
        Assert.Equal(("云", 7, 9u), (session.Get<string>("login"), session.Get<int>("session"), session.Get<uint>("client_id")));
        Assert.Equal(buffer.Length, buffer.Position);

        Assert.Equal([2.0, "乙", 65535.0], host.Run("""
            local region = { region_id = 1, region_name = '甲', gate_realm = 'a', gate_port = 65535, comm_realm = 'b', comm_port = 2,
              cur_load = -1, is_pvp = 0, open_time = 5 }
            local other = setmetatable({ region_name = '乙' }, { __index = region })
            local list = Codec.Read(Write('ServerList', { list = { region, other } }), Messages.ServerList.body).list
            return #list, list[2].region_name, list[1].gate_port
            """)!);
        Assert.Contains("the field \"digest\" is missing", Assert.Throws<LuaException>(() => host.Run("Write('Login', { account = 'a' })")).Message);
    }

    [Fact]
    public void An_event_survives_changes_and_failures_while_it_is_called()
    {
        Assert.Equal(["a1 a2 d2 ", "no luck"], host.Run("""
            local event, log = require('eventlib')(), ''
            local function note(owner, value) log = log .. owner .. value .. ' ' end
            event:Add(note, 'a')
            event:Add(function(value)
              if value == 1 then event:Add(note, 'd') event:Remove(note, 'c') error('no luck', 0) end
            end)
            event:Add(note, 'c')
            local _, failure = pcall(event.Call, event, 1)
            event:Call(2)
            return log, failure:match('^[^\n]*')
            """)!);
    }
}
