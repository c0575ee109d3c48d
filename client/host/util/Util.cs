namespace Client;

/// <summary>
/// What the scripts ask of the host, and what host code of every folder shares; it keeps nothing itself. One file a topic.
/// Only members marked for the scripts are theirs.
/// </summary>
[LuaBound]
public static partial class Util;
