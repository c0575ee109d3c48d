namespace Engine;

public enum LogKind { Error, Assert, Warning, Plain, Exception }
