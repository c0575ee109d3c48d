/*
 * Attaches a UI panel to the scene: Load3dUI makes a child object on the parent's layer, places it
 * in the parent's local space and gives it a WorldPanel, or returns null for a dead parent.
 */
namespace Client;

static partial class Util
{
    /// <summary>Hangs a component of the interface into the scene, below an object.</summary>
    [LuaBound]
    public static WorldPanel? Load3dUI(SceneObject? go, string packageName, string comName, Vector3 uiPos, Vector3 uiRot, Vector3 uiScale)
    {
        if (!go.IsAlive())
            return null;
        var holder = new SceneObject("UIPanel", go.Transform) { Layer = go.Layer };
        (holder.Transform.LocalPosition, holder.Transform.LocalScale, holder.Transform.LocalEuler) = (uiPos, uiScale, uiRot);
        var panel = holder.Add<WorldPanel>();
        (panel.Package, panel.ComponentName) = (packageName, comName);
        return panel;
    }
}
