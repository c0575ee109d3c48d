namespace Client;

/// <summary>Owns all objects of the school.</summary>
[LuaBound]
public sealed partial class ObjectManager : Manager
{
}
