namespace Engine;

/// <summary>A value that decides which state an animator is in. A trigger is one that a change uses up.</summary>
sealed record AnimParameter(string Name, bool IsTrigger, float Start);
