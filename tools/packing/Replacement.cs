namespace Tools;

/// <summary>A text that reads differently in the next revision of the content.</summary>
sealed record Replacement(string Path, string From, string To);
