namespace Client;

// What is drawn on each of the three levels: 0 blobs for shadows; 1 projected shadows; 2 also fog, bloom and the effects of
// the disciples' clothes.
static partial class Util
{
    const string QualityKey = "vrek_QualityLevel";
    const int ShadowSize = 1024, BestQuality = 2;

    /// <summary>The saved level, or else what the device can bear.</summary>
    [LuaBound]
    public static int GetQualityLevel() => Settings.Has(QualityKey) ? Settings.Get(QualityKey, 0) : MobileHelper.GetDeviceLevel() switch
    {
        DeviceLevel.LEVEL_3 => 0,
        DeviceLevel.LEVEL_2 => 1,
        _ => BestQuality,
    };

    /// <summary>0 the least, 2 the most; also changes shadows, glow and mist. Not saved.</summary>
    [LuaBound]
    public static void SetQualityLevel(int level)
    {
        int previous = Quality.Level;
        Quality.SetLevel(level, expensive: true);
        Quality.Fog = level >= BestQuality;
        if (Camera.Main is not { } camera)
            return;
        if (camera.Object.Get<Bloom>() is { } bloom)
            bloom.Enabled = level >= BestQuality;
        foreach (var (uid, disciple) in People.Instance.Disciples)
        {
            if (disciple.IsAlive() && disciple.Transform.ChildCount > 0)
                SetQualityOf(uid, disciple.Transform.Child(0).Object, level, previous);
        }
        if (GameUtil.FindChild(camera.Transform, "Shadow Projector", includeInactive: true) is { } projector)
            SetShadow(projector.Object, level);
    }

    /// <summary>See Quality.AntiAliasing.</summary>
    [LuaBound]
    public static void SetAntiAliasing(int samples) => Quality.AntiAliasing = samples;

    /// <summary>See Quality.AntiAliasing.</summary>
    [LuaBound]
    public static int GetAntialiasing() => Quality.AntiAliasing;

    /// <summary>How strong the machine is taken to be, from 1 to 3.</summary>
    [LuaBound]
    public static void SetDeviceLevel(int level) => MobileHelper.SetDeviceLevel(level);

    static void SetQualityOf(string uid, SceneObject model, int level, int previous)
    {
        GameUtil.FindChild(model, "shadow", includeInactive: true)?.Object.SetActive(Quality.Level == 0);
        if (!PlayerDataMgr.Instance.TryGetData(uid, out var record))
            return;
        var results = CallMethod("CoatardManager.GetCoatardPartEffectInfo", record!.unitType, record.uid, record.tempId, record.boundaryLevel, record.level);
        if (results?[0] is not LuaTable effects)
            return;
        if (level >= BestQuality)
        {
            PartEffects.Show(model, effects);
            return;
        }
        using (effects)
        {
            if (previous >= BestQuality)
                HidePartEffects(model, effects);
        }
    }

    static void HidePartEffects(SceneObject model, LuaTable effects)
    {
        foreach (var entry in effects.ToArray()?.OfType<LuaTable>() ?? [])
        {
            using (entry)
            {
                if (GameUtil.FindChild(model, entry.Text("fxPoint"), true) is not { ChildCount: > 0 } holder)
                    continue;
                var effect = holder.Child(0).Object;
                if (entry["isReloadEffect"] != null)
                    effect.DestroyNow();
                else
                    effect.SetActive(false);
            }
        }
    }

    static void SetShadow(SceneObject projector, int level)
    {
        projector.SetActive(level > 0);
        if (projector.Get<ProjectedShadow>() is not { } shadow)
            return;
        if (!projector.ActiveInScene)
        {
            shadow.ReleaseTexture();
            return;
        }
        int size = level * ShadowSize;
        if (shadow.TextureHeight != size || shadow.TextureWidth != size || projector.Get<Camera>()?.Target == null)
        {
            (shadow.TextureWidth, shadow.TextureHeight) = (size, size);
            shadow.CreateTexture();
        }
    }
}
