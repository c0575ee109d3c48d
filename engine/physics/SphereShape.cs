/*
 * Adds nothing to RoundShape, whose HalfLine of 0 leaves a ball.
 */
using Engine.Lua;

namespace Engine;

[InContent, LuaBound]
public sealed class SphereShape : RoundShape;
