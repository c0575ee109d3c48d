namespace Tools;

/// <summary>Nothing grows here.</summary>
sealed class Keep : ScatterArea;
