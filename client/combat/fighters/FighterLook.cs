namespace Client;

/// <summary>What a fight does to the looks of a unit: it flashes when it is hit, can turn to stone, and dissolves when it has fallen.</summary>
sealed class FighterLook
{
    const string Flashing = "_Flash", Dissolved = "_Dissolve", StoneTexture = "_ShiHua_Tex", StoneShader = "Effect/ShiHua01";
    const float BrightestFlash = 0.75f, FlashTime = 0.18f;

    /// <summary>How often the picture of the stone is laid over the unit.</summary>
    static readonly Vector2 Grain = new(10);

    readonly Overrides values = new();
    readonly Action<Vector3> setFlash, setDissolved;
    readonly List<(ModelView View, List<Material> Materials)> parts = [];

    /// <summary>Takes the unit as it is, which must be whole.</summary>
    public FighterLook(Transform unit)
    {
        setFlash = value => values.Set(Flashing, value.X);
        setDissolved = value => values.Set(Dissolved, value.X);
        foreach (var part in unit.Walk(inactive: true))
        {
            if (part.Object.Get<ModelView>() is not { } view)
                continue;
            // a copy still shares the values of its original, which may be stone at that time
            view.Overrides = values;
            if (view.Originals.Exists(material => material.Shader?.Name == StoneShader))
                view.Materials.ForEach(material => material.Shader = GameUtil.FindShader("Simple"));
            parts.Add((view, view.Originals));
        }
    }

    public void Flash() => Lead(setFlash, static () => new Vector3(BrightestFlash, 0, 0), Vector3.Zero, FlashTime);

    public void Dissolve(float seconds) => Lead(setDissolved, static () => Vector3.Zero, Vector3.UnitX, seconds);

    public void SetStone(bool isStone)
    {
        var stone = isStone ? LoadStone() : null;
        var shader = isStone ? GameUtil.FindShader(StoneShader) : null;
        foreach (var (view, materials) in parts)
        {
            if (!view.IsAlive() || view is not SkinnedView)
                continue;
            view.Originals = isStone ? [.. materials.Select(material => TurnToStone(material, shader, stone))] : materials;
        }
    }

    /// <summary>As it was at first.</summary>
    public void Reset()
    {
        Tween.KillAll(this);
        values.Clear();
        SetStone(false);
    }

    static Texture? LoadStone()
    {
        Texture? stone = null;
        LuaHelper.GetResManager()?.LoadTexture("BuildABs/Other/CommonTex/ground_04", "ground_04", loaded => stone = loaded as Texture);
        return stone;
    }

    static Material TurnToStone(Material material, Shader? shader, Texture? stone)
    {
        var turned = material.Copy();
        turned.Shader = shader;
        turned.Set(StoneTexture, stone);
        turned.SetScale(StoneTexture, Grain);
        return turned;
    }

    void Lead(Action<Vector3> set, Func<Vector3> from, Vector3 to, float seconds)
    {
        set(from());
        var change = Tween.Vector3(from, set, to, seconds);
        (change.Target, change.Ease) = (this, Ease.Linear);
    }
}
