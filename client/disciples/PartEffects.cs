namespace Client;

/// <summary>Lights on a disciple that tell how far he has come. Weak machines leave them out.</summary>
static class PartEffects
{
    public static void Show(SceneObject model, PlayerData unit)
    {
        if (Util.GetQualityLevel() > 1 && Util.CallMethod("CoatardManager.GetCoatardPartEffectInfo", unit.unitType, unit.uid, unit.tempId,
            unit.boundaryLevel, unit.level) is [LuaTable effects, ..])
            Show(model, effects);
    }

    /// <summary>Loads those that are not part of the model.</summary>
    public static void Show(SceneObject model, LuaTable? effects)
    {
        using (effects)
        {
            foreach (var entry in effects?.ToArray()?.OfType<LuaTable>() ?? [])
            {
                using (entry)
                    ShowOne(model, entry);
            }
        }
    }

    static void ShowOne(SceneObject model, LuaTable entry)
    {
        string point = entry.Text("fxPoint");
        if (entry["isReloadEffect"] == null)
        {
            if (GameUtil.FindChild(model, point, true) is { ChildCount: > 0 } holder)
                holder.Child(0).Object.SetActive(true);
            return;
        }
        string name = entry.Text("fxName");
        var (place, scale, angles) = (Triple(entry, "pos", 0), Triple(entry, "scale", 1), Triple(entry, "rot", 0));
        if (entry["isUIEffect"] is true)
            WindowModels.LoadUIEffect(name, Arrive);
        else
            WindowModels.LoadEffect(name, Arrive);

        void Arrive(SceneObject? effect)
        {
            if (effect == null)
                return;
            if (Util.GetQualityLevel() < 2 || !model.IsAlive() || GameUtil.FindChild(model, point, true) is not { ChildCount: 0 } holder)
            {
                effect.DestroyNow();
                return;
            }
            effect.Transform.SetParent(holder, keepWorld: false);
            (effect.Transform.LocalPosition, effect.Transform.LocalScale, effect.Transform.LocalEuler) = (place, scale, angles);
            effect.SetActive(true);
        }
    }

    static Vector3 Triple(LuaTable entry, string name, float missing)
    {
        return new Vector3(Read("_x"), Read("_y"), Read("_z"));

        float Read(string axis) => entry[name + axis] is double number ? (float)number : missing;
    }
}
