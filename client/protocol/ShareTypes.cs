namespace Client;

/// <summary>
/// Reads and writes the records that client and servers share: for each record R of the tables in records/ there are
/// <c>ReadR</c> and <c>WriteR</c>, written at build time.
/// </summary>
public static partial class ShareTypes;
