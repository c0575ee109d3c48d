namespace Practice;

/// <summary>What can go wrong on the way from an update server.</summary>
public enum Fault
{
    /// <summary>The connection ends in the middle of the file.</summary>
    Cut,

    /// <summary>One bit has changed.</summary>
    Flipped,

    /// <summary>A page that apologises, with a status of success.</summary>
    PageWithSuccess,

    NotFound,
    ServerError,

    /// <summary>After the first half nothing comes for a while.</summary>
    Stall,

    /// <summary>A whole answer that is shorter than the file.</summary>
    Short,
}
