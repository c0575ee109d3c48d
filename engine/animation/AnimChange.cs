namespace Engine;

/// <summary>A way out of a state: where to, over how many seconds, and when.</summary>
sealed record AnimChange(AnimState Target, float Fade, bool AtEnd, bool UsesTrigger, AnimCondition[] Conditions);
