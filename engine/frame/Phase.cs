namespace Engine;

/// <summary>The stretches of a frame, in their order.</summary>
public enum Phase { Events, Arrivals, Start, Update, Trees, Calls, Tweens, Animation, Physics, Late, Destruction, Drawing, End }
