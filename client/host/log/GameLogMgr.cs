/*
 * Takes log entries from EngineLog.Received into a queue, from which a background thread moves
 * them in batches through a text buffer into a file. StartAsyncWriteLog hooks the event, opens the
 * file and starts the thread; StopAsyncWriteLog undoes this, and OnFrame changes to a new file
 * after enough entries. While the thread runs, thisLock keeps it and the frame from using the
 * queue, buffer and stream at the same time.
 */
using System.Text;

namespace Client;

/// <summary>
/// Copies the engine's log into files, on a thread of its own, so that no frame waits for the disk and the last lines are
/// there when a frame never ends.
/// </summary>
public sealed class GameLogMgr : Component
{
    /// <summary>
    /// m_maxLen counts entries, while MostKept counts characters (1,048,576). Ten entries every 150
    /// ms make at most about 66 a second, so a burst of 100 takes ten batches, or some 1.5 seconds,
    /// to reach the file.
    /// </summary>
    const int m_maxLen = 20000, BatchSize = 10, Pause = 150, MostKept = 1 << 20;

    static GameLogMgr? m_instance;

    readonly Listeners listeners = new();
    readonly Lock thisLock = new();
    readonly Queue<string> m_allLogQue = [];
    readonly StringBuilder _logBuff = new();
    int asyncWriteCounter;
    Thread? logThread;
    FileStream? streamWrite;
    bool isAsyncWritingLog, isFailing, isReporting;

    static GameLogMgr() => App.OnReset(() => m_instance = null);

    public static GameLogMgr Instance
    {
        get
        {
            if (m_instance.IsAlive())
                return m_instance;
            var holder = new SceneObject(nameof(GameLogMgr));
            holder.KeepAcrossScenes();
            return m_instance = holder.Add<GameLogMgr>();
        }
    }

    public bool IsWriting => isAsyncWritingLog;

    /// <summary>Made when asked for.</summary>
    internal static string logFolder => Directory.CreateDirectory(Device.IsPhone
        ? $"{Folders.Persistent}/{AppConst.AppName}/Log/"
        : Path.Combine(Folders.Data.Replace("Assets", ""), "Log")).FullName;

    static string logPath => Path.Combine(logFolder, $"{Clock.LocalTime:yyyy-MM-dd-HH-mm-ss}.log");

    public void StartAsyncWriteLog()
    {
        // A second start would hook the event twice and queue each entry twice.
        if (isAsyncWritingLog)
            return;
        EngineLog.Received += OnLogMessageReceived;
        foreach (var kind in new[] { LogKind.Warning, LogKind.Plain, LogKind.Error, LogKind.Exception })
            EngineLog.SetTrace(kind, true);
        CreateNewLogFile();
        isAsyncWritingLog = true;
        logThread = new Thread(RunningAsyncWritingLog) { Name = "LogThread", Priority = ThreadPriority.Lowest, IsBackground = true };
        logThread.Start();
    }

    /// <summary>Writes one more batch; what waits behind it is dropped.</summary>
    public void StopAsyncWriteLog()
    {
        lock (thisLock)
        {
            // Must come before CloseFile, as a batch needs the open stream. WriteBatch enters
            // thisLock again, which a Lock allows to the thread that holds it.
            WriteBatch();
            CloseFile();
            logThread = null;
            m_allLogQue.Clear();
            EngineLog.Received -= OnLogMessageReceived;
            isAsyncWritingLog = false;
        }
    }

    protected override void OnFirstFrame() => listeners.On(Event_Name.ClearAllData, OnClearAllData);

    protected override void OnFrame()
    {
        if (!isAsyncWritingLog || Volatile.Read(ref asyncWriteCounter) < m_maxLen)
            return;
        lock (thisLock)
        {
            // The thread adds to the counter under the same lock, so no count is lost between this
            // reset and the change of file.
            asyncWriteCounter = 0;
            CreateNewLogFile();
        }
    }

    protected override void OnDestroyed()
    {
        listeners.End();
        if (isAsyncWritingLog)
            StopAsyncWriteLog();
    }

    internal void AddToAsyncWriteBuff(string text)
    {
        lock (thisLock)
            m_allLogQue.Enqueue(text);
    }

    internal void CreateNewLogFile()
    {
        CloseFile();
        try
        {
            // The name is exact only to the second, so Append lets a file opened twice within one
            // second go on instead of being emptied. Without a buffer, each batch goes to the
            // system at once.
            streamWrite = new FileStream(logPath, FileMode.Append, FileAccess.Write, FileShare.ReadWrite, bufferSize: 0);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            EngineLog.Warning("CreateNewLogFile exception:" + error.Message);
        }
    }

    /// <summary>What a failed write leaves is kept, up to a limit, and written with the next batch. An outage is reported once.</summary>
    internal void WriteBatch()
    {
        lock (thisLock)
        {
            // The batch is taken even without a stream: the text then gathers in _logBuff, up to
            // MostKept, until a file can be opened.
            if (!TakeBatch() || streamWrite == null)
                return;
            try
            {
                streamWrite.Write(Encoding.UTF8.GetBytes(_logBuff.ToString()));
                _logBuff.Clear();
                isFailing = false;
            }
            catch (IOException error)
            {
                // While this is set, OnLogMessageReceived ignores what arrives, so the warning
                // about a failed write is not queued for the same file.
                isReporting = true;
                if (!isFailing)
                    LogUtil.LogWarning("GameLogMgr.WritingLog:errro-->" + error.Message);
                (isFailing, isReporting) = (true, false);
            }
        }
    }

    void RunningAsyncWritingLog()
    {
        // The thread runs only while the field names it. After a stop and a new start the field
        // names another thread, so an old one that wakes from its pause ends.
        while (Volatile.Read(ref logThread) == Thread.CurrentThread)
        {
            WriteBatch();
            Thread.Sleep(Pause);
        }
    }

    /// <summary>False when there is nothing new: then text kept from an earlier failure waits as well.</summary>
    bool TakeBatch()
    {
        int count = Math.Min(BatchSize, m_allLogQue.Count);
        for (int i = 0; i < count; i++)
            _logBuff.Append(m_allLogQue.Dequeue()).Append('\n');
        asyncWriteCounter += count;
        if (_logBuff.Length > MostKept)
            DropOldest(_logBuff.Length - MostKept);
        return count > 0;
    }

    /// <summary>
    /// Cuts at the end of a line, so that no half line is left in front; least must be at least 1.
    /// With "abc\nde\n" and 2, it moves on to 4 and leaves "de\n".
    /// </summary>
    void DropOldest(int least)
    {
        while (least < _logBuff.Length && _logBuff[least - 1] != '\n')
            least++;
        _logBuff.Remove(0, least);
    }

    void CloseFile()
    {
        streamWrite?.Dispose();
        streamWrite = null;
    }

    void OnLogMessageReceived(LogEntry entry)
    {
        if (!isReporting)
            AddToAsyncWriteBuff($"{entry.Text}\nstackTrace={entry.StackTrace}");
    }

    void OnClearAllData()
    {
        lock (thisLock)
        {
            _logBuff.Clear();
            m_allLogQue.Clear();
        }
    }
}
