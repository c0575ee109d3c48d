namespace Client;

// Places in the school are drawn from rectangles on its levels.
static partial class QVAIUtil
{
    static readonly Area
        BeforeHall = new(-1.6f, 1.6f, 0.04f, 11.44f, 14),
        Meditation = new(-34, 48, 0.02f, 37, 49),
        LowerYard = new(11.24f, 35.3f, -2.97f, 99.87f, 115.91f),
        Back = new(-54.01f, 62.36f, 0.02f, -42.88f, -22.3f),
        Comeback = new(23.61f, 39.69f, -2.96f, 112.34f, 116.7f),
        Gathering = new(-14.8f, 8.7f, -2.96f, 127.2f, 137),
        StartOff = new(48, 51.6f, 10.3f, 188.8f, 203.3f);

    readonly record struct Area(float FromX, float ToX, float Y, float FromZ, float ToZ)
    {
        public Vector3 Draw()
        {
            float x = Chance.Range(FromX, ToX);
            return new Vector3(x, Y, Chance.Range(FromZ, ToZ));
        }
    }

    public static Vector3 GetRandomDaZuoPos() => (Chance.Range(0, 100) >= 50 ? Meditation : Comeback).Draw();

    /// <summary>Where those who come home from an adventure land.</summary>
    public static Vector3 GetRandomExperComebackPos() => Comeback.Draw();

    /// <summary>Where a team meets.</summary>
    public static Vector3 GetRandomJoinTeamPos() => Gathering.Draw();

    /// <summary>The point in the sky for which a team sets off.</summary>
    public static Vector3 GetRandomExperStartOffPos() => StartOff.Draw();

    /// <summary>Where a disciple stands when his activity begins.</summary>
    public static Vector3 GetTargetInitSpawnPos(E_AIType aiType) => aiType switch
    {
        E_AIType.DaZuo => Meditation.Draw(),
        E_AIType.JoinTeam => GetRandomJoinTeamPos(),
        _ => Chance.Range(0, 100) switch
        {
            <= 20 => BeforeHall.Draw(),
            <= 45 => Meditation.Draw(),
            <= 65 => LowerYard.Draw(),
            _ => Back.Draw(),
        },
    };
}
