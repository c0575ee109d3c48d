namespace Practice;

/// <summary>A boss whom all schools fight at the same time. The others are played here: they hit it again and again.</summary>
sealed class BossService : Service
{
    const uint ComesAfter = 60, StaysFor = 60, ReportEvery = 3;
    const long WeakestHit = 900, HitStep = 350;

    readonly PracticeServer server;

    public BossService(PracticeServer server)
    {
        this.server = server;
        On(ServerRole.Gate, MessageId.Boss, (visitor, _) => Open(visitor.Owner));
        On(ServerRole.Gate, MessageId.JoinBoss, Join);
    }

    public override void Welcome(Visitor visitor)
    {
        if (visitor.Owner.Boss is { HasCome: true } boss)
            visitor.Send(MessageId.Boss, boss.Write);
        else
            visitor.Owner.Boss = new Boss { Run = visitor.Owner.Boss?.Run ?? 1, ComesAt = server.Time + ComesAfter };
    }

    public override void Step()
    {
        foreach (var character in server.Characters)
        {
            if (character.Boss is not { } boss)
                continue;
            if (!boss.HasCome && server.Time >= boss.ComesAt)
                Open(character);
            else if (boss.GoesAt != 0 && server.Time >= boss.GoesAt)
                End(character, boss);
            else if (boss.GoesAt != 0 && (boss.GoesAt - server.Time) % ReportEvery == 0)
                Hit(character, boss);
        }
    }

    /// <summary>It goes a minute after the first time that the player joins.</summary>
    void Join(Visitor visitor, ByteBuffer body)
    {
        int run = body.ReadInt();
        if (visitor.Owner.Boss is not { HasCome: true } boss || boss.Run != run)
            throw new RefusedException("魔君已经退去");
        if (boss.GoesAt == 0)
            boss.GoesAt = server.Time + StaysFor;
    }

    void Open(Character character)
    {
        character.Boss ??= new Boss();
        character.Boss.HasCome = true;
        server.Tell(character, MessageId.Boss, character.Boss.Write);
    }

    void Hit(Character character, Boss boss)
    {
        long hurt = WeakestHit + server.Time % 7 * HitStep;
        boss.Life -= hurt;
        server.Tell(character, MessageId.BossHurt, body =>
        {
            body.WriteInt(boss.Run);
            body.WriteLong(hurt);
            body.WriteLong(boss.Life);
            body.WriteLong(Boss.Most);
        });
    }

    void End(Character character, Boss boss)
    {
        server.Tell(character, MessageId.BossGone, body => body.WriteInt(boss.Run));
        character.Boss = new Boss { Run = boss.Run + 1, ComesAt = server.Time + ComesAfter };
    }
}
