namespace Practice;

/// <summary>A request that makes no sense and has changed nothing. The player reads the text.</summary>
sealed class RefusedException(string text) : Exception(text);
