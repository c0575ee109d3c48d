namespace Client;

/// <summary>What the player sees of an edit: colours, and the panel that shows the footprint.</summary>
public sealed partial class BuildSnapUnit
{
    const string RefGridName = "RefGridPanel";

    // they multiply the building's own colours, which must stay to be seen
    static readonly Colour Red = new(1, 0.36f, 0.3f), Green = new(0.42f, 0.95f, 0.45f), PaleGreen = new(0.62f, 1, 0.62f);

    SceneObject? m_refGridGo;

    /// <summary>What tints the building.</summary>
    public Overrides MatProp { get; } = new();
    /// <summary>What tints the ground of ShowRefGrid.</summary>
    public Overrides RefGridMatProp { get; } = new();

    /// <summary>Colours the ground that it would take.</summary>
    /// <param name="intersecting">Above 0 the ground is red, else green.</param>
    public void ShowRefGrid(int intersecting)
    {
        bool isRed = intersecting > 0;
        if (m_refGridGo.IsAlive())
            ShowPanel(m_refGridGo, (isRed ? Red : Green) with { A = 0.5f });
        if (IsDrag)
            ChangeModelColor(isRed ? Red : m_buildData?.buildState == BuildState.Prepare ? PaleGreen : Colour.White, intersecting);
        if (m_isInitTerrainHeight)
            GridManager.Instance.UpdateGridObjPos(m_curY);
    }

    /// <summary>Takes away the coloured ground of ShowRefGrid.</summary>
    public void HideRefGrid() => m_refGridGo.OrNull()?.SetActive(false);

    /// <summary>Tints the building.</summary>
    /// <param name="intersecting">Above 0 it is drawn on top of others.</param>
    public void ChangeModelColor(Colour changeColor, int intersecting)
    {
        int queue = intersecting > 0 ? 3001 : 3000;
        if (Name.EndsWith("parent(Clone)", StringComparison.Ordinal))
        {
            for (int i = 0; i < m_modelTran.ChildCount; i++)
            {
                var piece = m_modelTran.Child(i);
                if (piece.ChildCount > 0 && piece.Child(0).Name.StartsWith(m_modelTran.Name, StringComparison.Ordinal))
                    Paint(piece.Child(0).Object.Get<MeshView>(), changeColor, queue);
            }
        }
        else
        {
            var first = m_modelTran.ChildCount > 0 ? m_modelTran.Child(0).Object : null;
            Paint(first?.Get<SkinnedView>() ?? first?.Get<MeshView>() ?? (Renderer?)m_modelTran.Object.Get<MeshView>(), changeColor, queue);
        }
        m_modelTran.LocalScale = intersecting > 0 ? new Vector3(m_modelInitScale.X + 0.05f) : m_modelInitScale;
    }

    /// <summary>A new building that fits has its own colours again.</summary>
    public void ChangeBuildModelColor()
    {
        if (m_buildData?.buildState == BuildState.Prepare && !IsIntersecting)
            ChangeModelColor(Colour.White, 0);
    }

    /// <summary>Shows the building see-through, or solid again with 1.</summary>
    public void ChangeModelAlpha(float alpha)
    {
        if (m_modelTran.Object.Below<Renderer>(inactive: true) is not { } renderer)
            return;
        var shader = GameUtil.FindShader(alpha < 1 ? "Overlay/SeeThrough" : "Model/Diffuse");
        foreach (var material in renderer.Materials)
            material.Shader = shader;
    }

    void Paint(Renderer? renderer, Colour colour, int queue)
    {
        if (renderer == null)
            return;
        MatProp.Set("_Color", colour);
        renderer.Overrides = MatProp;
        foreach (var material in renderer.Materials)
            material.Queue = queue;
    }

    void FindRefGrid()
    {
        if (m_refGridGo.IsAlive())
            return;
        m_refGridGo = GameUtil.FindChild(m_cacheTransform, RefGridName, true)?.Object;
        if (m_refGridGo != null || Assets.BuiltIn<SceneObject>("Model/SimplePanel") is not { } panel)
            return;
        m_refGridGo = panel.Copy(parent: m_modelTran);
        var place = m_refGridGo.Transform;
        (place.LocalPosition, place.LocalEuler, place.LocalScale) = (Vector3.Zero, new Vector3(90, 0, 0), Vector3.Zero);
        m_refGridGo.Get<MeshShape>()?.DestroyNow();
        if (m_refGridGo.Get<Renderer>() is { } renderer && Assets.BuiltIn<Material>("Material/RefGridMat") is { } material)
            renderer.Originals = [material];
        m_refGridGo.Name = RefGridName;
        m_refGridGo.SetActive(false);
    }

    void ShowPanel(SceneObject panel, Colour colour)
    {
        if (m_buildData != null && panel.Transform.LocalScale == Vector3.Zero)
        {
            panel.Transform.LocalScale = new Vector3(Colum * 0.1f + 0.055f, Row * 0.1f + 0.055f, 1);
            panel.Transform.LocalPosition = Name.StartsWith("build_outdoor_article_035", StringComparison.Ordinal)
                ? new Vector3(Colum - 1, 0.055f, -(Row - 1))
                : new Vector3(0, 0.055f, 0);
        }
        if (panel.Get<Renderer>() is { } renderer)
        {
            RefGridMatProp.Set("_Color", colour);
            renderer.Overrides = RefGridMatProp;
            if (renderer.Originals is [{ Shader.Name: not "Overlay/Colour" }, ..] && GameUtil.FindShader("Overlay/Colour") is { } shader)
                renderer.Materials[0].Shader = shader;
        }
        panel.SetActive(true);
    }
}
