namespace Engine;

/// <summary>A kind of track, which holds clips of one class.</summary>
public abstract class SequenceTrack
{
    public abstract Type ClipType { get; }
}

public abstract class SequenceTrack<TClip> : SequenceTrack where TClip : ClipAsset
{
    public sealed override Type ClipType => typeof(TClip);
}

/// <summary>What content says about a clip. It is shared; what one run needs to remember stands in the play.</summary>
public abstract class ClipAsset
{
    /// <summary>Called once for each run.</summary>
    public abstract ClipPlay MakePlay(SequencePlayer player);
}

/// <summary>A clip in one run of its sequence.</summary>
public abstract class ClipPlay
{
    /// <summary>From its start to its end, once a frame. Both times are in seconds, counted from its own start.</summary>
    public abstract void OnFrame(float time, float duration);

    /// <summary>Once, when the sequence has gone past the clip, even if no frame fell into it.</summary>
    public virtual void OnPassed(float duration) { }

    /// <summary>The run is over.</summary>
    public virtual void OnEnd() { }
}

/// <summary>Leads to an object below the player, "a/b"; "." is the player's own.</summary>
public readonly record struct NodePath(string? Path) : IParsable<NodePath>
{
    public Transform? In(SequencePlayer player) => Path switch
    {
        null or "" => null,
        "." => player.Transform,
        _ => player.Transform.Find(Path),
    };

    static NodePath IParsable<NodePath>.Parse(string text, IFormatProvider? format) => new(text);

    static bool IParsable<NodePath>.TryParse(string? text, IFormatProvider? format, out NodePath path)
    {
        path = new NodePath(text);
        return text != null;
    }
}
