using Engine.Headless;

namespace Tests.Play;

/// <summary>The buttons that a player sees and can press: nothing lies over them.</summary>
public static class Buttons
{
    public static List<UIElement> All() => Pick(_ => true);

    /// <summary>The one that was opened last, by its name or by what stands on it.</summary>
    public static UIElement? Find(string name) => Pick(button => button.Name == name || button.Title == name).LastOrDefault();

    /// <summary>All entries of a list have the same name.</summary>
    public static string NameOf(UIElement button) => button is UIButton { Parent: UIList } entry ? $"{entry.Name} {entry.Title}" : button.Name;

    public static bool CanPress(UIElement element)
    {
        for (var outer = element; outer != null; outer = outer.Parent)
        {
            if (!outer.InternalVisible)
                return false;
        }
        return Stage.Current.Root.HitTest(element.ToRoot(element.Size / 2))?.IsWithin(element) == true;
    }

    /// <summary>Turns the wheel over the list that was opened last: some of its entries may be out of sight.</summary>
    public static bool Scroll(int notches)
    {
        if (InternalUtil.GetAssignChildrens(Stage.Current.Root, element => element is UIList && CanPress(element), false).LastOrDefault() is not { } list)
            return false;
        ((HeadlessWindow)App.Form.Window).Add(new WindowEvent(WindowEventKind.Wheel, list.ToRoot(list.Size / 2) * Stage.Current.Root.ContentScale, notches));
        return true;
    }

    static List<UIElement> Pick(Func<UIButton, bool> isWanted) =>
        InternalUtil.GetAssignChildrens(Stage.Current.Root, element => element is UIButton button && isWanted(button) && CanPress(button), false);
}
