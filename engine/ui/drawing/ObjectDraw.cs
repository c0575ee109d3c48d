namespace Engine.UI;

/// <summary>A scene object within the interface.</summary>
/// <param name="State">Where the zero point of the object's surroundings lies on the screen, and how far it may be seen.</param>
/// <param name="Run">The run of quads that is drawn after it.</param>
readonly record struct ObjectDraw(SceneObject Object, DrawState State, int Run);
