namespace Engine;

/// <summary>A parameter, by its number in the controller, and the value it must have.</summary>
readonly record struct AnimCondition(int Parameter, float Value);
