namespace Engine;

public readonly record struct LogEntry(string Text, string StackTrace, LogKind Kind);
