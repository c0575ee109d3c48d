namespace Client;

public sealed partial class PanelManager
{
    /// <summary>How much larger than the screen the ground of a panel is.</summary>
    const float GroundScale = 1.2f;

    /// <summary>Keeps a view in the middle of the screen, as large as it was designed.</summary>
    [LuaBound]
    public void SetMainViewCenter(UIComponent view)
    {
        var root = Stage.Current.Root;
        view.Follow(root, Relation.None);
        view.Size = AppConst.DesignDPI;
        view.Position = new Vector3((root.Size - view.Size) / 2, 0);
        view.Follow(root, Relation.Centred);
        SpreadGround(view);
    }

    /// <summary>Lets a view cover the screen.</summary>
    [LuaBound]
    public void SetMainViewFillScreen(UIComponent view)
    {
        view.Pivot = new Vector2(0.5f);
        view.Size = Stage.Current.Root.Size;
        SpreadGround(view);
    }

    /// <summary>Keeps a rectangle as large as the screen.</summary>
    [LuaBound]
    public void AddRelationSize(UIGraph graph) => graph.Follow(Stage.Current.Root, Relation.Size);

    /// <summary>Gives a view back its pictures and texts after its package was removed.</summary>
    [LuaBound]
    public void AddPackToReLoadImg(string packName, UIComponent? view, LuaFunction? func = null)
    {
        if (view == null || string.IsNullOrEmpty(packName))
        {
            func?.Dispose();
            return;
        }
        AddPackageCharp(packName, isError =>
        {
            foreach (var element in InternalUtil.GetAssignChildrens(view, static element => element is UIImage or UIText, isAll: true))
                Restore(element);
            End(func, isCalled: true, isError);
        }, isAsync: true);
    }

    /// <summary>Where a point above something in the scene is seen on the screen, in units of the interface.</summary>
    [LuaBound]
    public Vector3 WorldToStagePoint(Transform? transform, float headOffset)
    {
        if (!transform.IsAlive() || Camera.Main is not { } camera)
            return Vector3.Zero;
        var screen = camera.ToScreen(transform.Position + new Vector3(0, headOffset, 0));
        return new Vector3(Stage.Current.Root.FromScreen(new Vector2(screen.X, App.Form.Window.Height - screen.Y)), 0);
    }

    /// <summary>A graph at the bottom of a view is its ground and reaches beyond the screen.</summary>
    static void SpreadGround(UIComponent view)
    {
        if (view.Count == 0 || view.At(0) is not UIGraph ground)
            return;
        var root = Stage.Current.Root;
        ground.Size = root.Size * GroundScale;
        ground.Position = new Vector3((view.Size - ground.Size) / 2, 0);
        ground.Follow(root, Relation.Size);
    }

    static void Restore(UIElement element)
    {
        switch (element)
        {
            case UIImage { Texture.IsDisposed: true, Address: not "" } image:
                image.Address = image.Address; // which fetches the picture again
                break;
            case UIText text when text.Format.Font == UIDefaults.Font:
                var (format, content) = (text.Format, text.Text);
                (text.Format, text.Text) = (new TextFormat(), "");
                (text.Format, text.Text) = (format with { }, content);
                break;
        }
    }
}
