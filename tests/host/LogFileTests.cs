namespace Tests;

public class LogFileTests : EngineTest
{
    readonly GameLogMgr log = GameLogMgr.Instance;
    readonly List<string> warnings = [];

    public LogFileTests()
    {
        Device.Kind = DeviceKind.Android;
        EngineLog.Received += entry => warnings.Add(entry.Text);
    }

    [Fact]
    public void Copies_the_log_until_it_stops()
    {
        log.StartAsyncWriteLog();
        EngineLog.Warning("first");
        LogUtil.Log("second");
        log.StopAsyncWriteLog();
        EngineLog.Warning("too late");

        string text = Read();
        Assert.StartsWith("first\nstackTrace=", text);
        Assert.Contains("\n[08:00:00] second\nstackTrace=", text);
        Assert.DoesNotContain("too late", text);
    }

    [Fact]
    public void Writes_ten_entries_at_a_time_and_drops_the_rest_at_the_end()
    {
        log.CreateNewLogFile();
        Queue(25);
        log.WriteBatch();
        Assert.Equal(10, Read().Count(letter => letter == '\n'));
        Queue(15);
        log.StopAsyncWriteLog();
        Assert.Equal(20, Read().Count(letter => letter == '\n'));
    }

    [Fact]
    public void A_logout_drops_what_waits()
    {
        log.CreateNewLogFile();
        App.RunFrames(1);
        Queue(5);
        MsgEvent.Broadcast(Event_Name.ClearAllData);
        log.AddToAsyncWriteBuff("after");
        log.StopAsyncWriteLog();
        Assert.Equal("after\n", Read());
    }

    [Fact]
    public void A_file_that_cannot_be_opened_is_reported_and_the_text_kept()
    {
        string folder = Path.Combine(Folders.Persistent, "vrek");
        File.WriteAllText(folder, "in the way");
        log.CreateNewLogFile();
        Assert.Contains(warnings, text => text.StartsWith("CreateNewLogFile exception:"));
        Queue(3);
        log.WriteBatch();

        File.Delete(folder);
        log.CreateNewLogFile();
        log.AddToAsyncWriteBuff("and on");
        log.WriteBatch();
        Assert.Equal("entry\nentry\nentry\nand on\n", Read());
    }

    void Queue(int count)
    {
        for (int i = 0; i < count; i++)
            log.AddToAsyncWriteBuff("entry");
    }

    static string Read()
    {
        string file = Assert.Single(Directory.GetFiles(Path.Combine(Folders.Persistent, "vrek/Log")));
        using var stream = new FileStream(file, FileMode.Open, FileAccess.Read, FileShare.ReadWrite);
        return new StreamReader(stream).ReadToEnd();
    }
}
