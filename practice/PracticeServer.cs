using System.Net.Sockets;

namespace Practice;

/// <summary>
/// Plays the game's three servers on this machine, with one small world. It begins anew at each start, unless it has a folder in
/// which it is kept. Tests hold it in their own process and speak to it directly.
/// </summary>
public sealed class PracticeServer : IDisposable
{
    const int MostArrivals = 1000;

    /// <summary>Whatever takes longer has a second in which it ends, and needs no others.</summary>
    const int MostSeconds = 600;

    readonly Lock gate = new(); // whatever happens in the world happens one thing at a time
    readonly PracticeOptions options;
    readonly World world;
    readonly Keeper? keeper;
    readonly Service[] services;
    readonly Dictionary<ServerRole, Door> doors = [];
    readonly List<Visitor> visitors = [];
    readonly Queue<Arrival> arrivals = new();
    readonly Queue<(uint Due, Visitor Visitor, int Id, byte[] Body)> late = new();
    readonly Timer? clock;
    long spoken;
    bool isClosed;

    public PracticeServer(PracticeOptions? options = null)
    {
        this.options = options ?? new PracticeOptions();
        uint now = this.options.StartTime ?? Now;
        world = new World(this.options.Settings, now);
        keeper = this.options.Folder is { } folder ? new Keeper(folder, world, this.options.Patience, this.options.Warn) : null;
        Time = keeper?.Resume(now, this.options.BeginsAnew) ?? now;
        services =
        [
            new LoginService(this, world), new SchoolService(this), new DiscipleService(this),
            new DungeonService(), new ShopService(this), new VisitService(this),
            new BossService(this), new BanquetService(this), new AreaService(), new DuelService(this),
            new NewsService(this, world),
        ];
        Advance((int)(now - Time));
        lock (gate)
        {
            foreach (var role in Enum.GetValues<ServerRole>())
                doors[role] = new Door(this.options.PortOf(role), client => _ = Serve(new Visitor(client, role, gate, () => Interlocked.Increment(ref spoken))));
        }
        if (!this.options.HasOwnClock)
            clock = new Timer(_ => Advance((int)Math.Max(Now - (long)Time, 1)), null, TimeSpan.FromSeconds(1), TimeSpan.FromSeconds(1));
    }

    /// <summary>Takes everything in and says nothing, as a server that hangs.</summary>
    public bool IsSilent { get; set; }

    /// <summary>So many seconds lie between a message and its answer, as on a slow road.</summary>
    public uint Delay { get; set; }

    /// <summary>Refuses whatever is asked for, with these words.</summary>
    public string? Refusal { get; set; }

    /// <summary>Raised when a message has been taken in and nothing is said to it, now or at all.</summary>
    public event Action<Visitor>? Unanswered;

    /// <summary>The world's second.</summary>
    public uint Time { get; private set; }

    /// <summary>Whoever has gone is counted until all is heard that he has said.</summary>
    public bool HasVisitors
    {
        get
        {
            lock (gate)
                return visitors.Count > 0;
        }
    }

    internal IEnumerable<Character> Characters => world.Characters;

    static uint Now => (uint)DateTimeOffset.UtcNow.ToUnixTimeSeconds();

    /// <summary>The latest messages of all games.</summary>
    public Arrival[] Arrivals
    {
        get
        {
            lock (gate)
                return [.. arrivals];
        }
    }

    /// <summary>How often it has said something to any game. A test waits for a game that has something to hear.</summary>
    public long Spoken => Interlocked.Read(ref spoken);

    public int PortOf(ServerRole role) => doors[role].Port;

    public void Advance(int seconds)
    {
        lock (gate)
        {
            Time += (uint)Math.Max(seconds - MostSeconds, 0);
            seconds = Math.Min(seconds, MostSeconds);
            for (; seconds > 0; seconds--)
            {
                Time++;
                foreach (var service in services)
                    service.Step();
                AnswerLate();
            }
        }
        Keep(TimeSpan.Zero);
    }

    /// <summary>Sends any message to every game that is connected to the role.</summary>
    public void Send(ServerRole role, int id, Action<ByteBuffer>? write = null) => ForEach(role, visitor => visitor.Send(id, write));

    /// <summary>Sends any bytes, frame or not.</summary>
    public void SendBytes(ServerRole role, byte[] bytes) => ForEach(role, visitor => visitor.SendBytes(bytes));

    /// <summary>The games of a role that are connected now are still heard, but hear nothing more.</summary>
    public void Mute(ServerRole role) => ForEach(role, visitor => visitor.IsMute = true);

    /// <summary>Ends the connections of a role.</summary>
    public void Drop(ServerRole role) => ForEach(role, visitor => visitor.Close());

    public void Dispose()
    {
        clock?.Dispose();
        foreach (var door in doors.Values)
            door.Dispose();
        lock (gate)
            isClosed = true;
        foreach (var role in doors.Keys)
            Drop(role);
        Keep(Timeout.InfiniteTimeSpan);
        keeper?.Dispose();
    }

    internal void Welcome(Visitor visitor)
    {
        foreach (var service in services)
            service.Welcome(visitor);
    }

    /// <summary>Sends a message to somebody who is in the game, if so.</summary>
    internal void Tell(Character character, MessageId id, Action<ByteBuffer> write) => ForEach(ServerRole.Gate, visitor =>
    {
        if (visitor.Character == character)
            visitor.Send(id, write);
    });

    /// <summary>The same for numbers of the main character that have changed.</summary>
    internal void Tell(Character character, params CharacterField[] changed) => ForEach(ServerRole.Gate, visitor =>
    {
        if (visitor.Character == character)
            visitor.SendCharacter(changed: changed);
    });

    /// <summary>Sends a message to all who are in the game, and tells whether there was anybody.</summary>
    internal bool Tell(MessageId id, Action<ByteBuffer> write)
    {
        bool isHeard = false;
        ForEach(ServerRole.Gate, visitor =>
        {
            if (visitor.Character == null)
                return;
            visitor.Send(id, write);
            isHeard = true;
        });
        return isHeard;
    }

    /// <summary>Nobody waits for the disk: meanwhile the game goes on, and what happens then is kept the next time.</summary>
    void Keep(TimeSpan patience)
    {
        if (keeper == null || !Monitor.TryEnter(keeper, patience))
            return;
        try
        {
            string text;
            lock (gate)
                text = world.Write(Time);
            if (keeper.Write(text) is not { } failure)
                return;
            lock (gate)
                world.Untold.Add(failure);
        }
        finally
        {
            Monitor.Exit(keeper);
        }
    }

    void ForEach(ServerRole role, Action<Visitor> action)
    {
        lock (gate)
        {
            foreach (var visitor in visitors.Where(visitor => visitor.Role == role))
                action(visitor);
        }
    }

    async Task Serve(Visitor visitor)
    {
        string reason = "the game has gone";
        try
        {
            lock (gate)
            {
                ObjectDisposedException.ThrowIf(isClosed, this);
                visitors.Add(visitor);
            }
            await visitor.Serve((id, body) => Handle(visitor, id, body)).ConfigureAwait(false);
        }
        catch (Exception error)
        {
            reason = error.Message; // what the game sent made no sense, or it went without a word
        }
        lock (gate)
            visitors.Remove(visitor);
        visitor.Close();
        options.Log($"{visitor.Role}: connection closed, {reason}");
    }

    void Handle(Visitor visitor, int id, byte[] body)
    {
        lock (gate)
        {
            arrivals.Enqueue(new Arrival(visitor.Role, id, body));
            if (arrivals.Count > MostArrivals)
                arrivals.Dequeue();
            late.Enqueue((Time + Delay, visitor, id, body));
            visitor.Heard++;
            long before = Spoken;
            AnswerLate();
            if (Spoken == before)
                Unanswered?.Invoke(visitor);
        }
    }

    /// <summary>In the order in which the messages came, also when the delay has become shorter.</summary>
    void AnswerLate()
    {
        while (late.TryPeek(out var first) && first.Due <= Time)
        {
            late.Dequeue();
            if (!IsSilent)
                Answer(first.Visitor, first.Id, first.Body);
        }
    }

    void Answer(Visitor visitor, int id, byte[] body)
    {
        try
        {
            if (Refusal != null)
                throw new RefusedException(Refusal);
            if (!services.Any(service => service.Answer(visitor, id, new ByteBuffer(body))))
                throw new RefusedException("服务器不认识这个请求");
        }
        catch (RefusedException refusal)
        {
            options.Log($"{visitor.Role}: message {id} refused, {refusal.Message}");
            visitor.Send(MessageId.Refused, answer =>
            {
                answer.WriteInt(id);
                answer.WriteString(refusal.Message);
                answer.WriteBytes(body);
            });
        }
    }
}

/// <summary>The three servers that a game connects to.</summary>
public enum ServerRole { Login, Gate, Common }
