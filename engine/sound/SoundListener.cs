namespace Engine;

/// <summary>Marks the place from which scenes were made to be heard. All sounds are heard alike, wherever they are.</summary>
[InContent]
public sealed class SoundListener : Component;
