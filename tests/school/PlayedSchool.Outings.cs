namespace Tests.School;

/// <summary>The ways on which the player leaves his school.</summary>
public sealed partial class PlayedSchool
{
    /// <summary>Calls back whoever is away, and leads the strongest into the first dungeon.</summary>
    public void SetOut()
    {
        Click("MainPanel/Main", "btnTeam");
        Pass(1);
        Click("BuildingMain/Team", "window/btnRecall");
        Pass(1);
        Click("BuildingMain/Team", "window/btnClose");
        Click("MainPanel/Main", "btnBattle");
        Pass(1);
        Click("Battle/Choose", "window/btnGo");
    }

    /// <summary>Marks another school on the list of all.</summary>
    public void ChooseSchool(string name)
    {
        Open("MainPanel/Main", "btnDuel", "Battle/Schools");
        ClickEntry("Battle/Schools", "schools", name);
    }

    public void Visit(string name)
    {
        ChooseSchool(name);
        Click("Battle/Schools", "window/btnVisit");
    }

    /// <summary>Into a building that is seen.</summary>
    public void LookInto(string uid)
    {
        Tap(uid);
        Game.RunUntil(() => PlayedGame.UI("BuildingMain/Oper") != null);
        Click("BuildingMain/Oper", "window/btnEnter");
    }

    public void Watch(string story)
    {
        Open("MainPanel/Main", "btnShow", "Showcase/Main");
        ClickEntry("Showcase/Main", "list", story);
    }

    /// <summary>Another layout of the school, from within the layout editor.</summary>
    public void TryLayout()
    {
        Open("MainPanel/Main", "btnBuild", "BuildingMain/Main");
        Open("BuildingMain/Main", "window/btnLayout", "BuildingMain/Editor");
        Open("BuildingMain/Editor", "bar/btnLayouts", "BuildingMain/Layout");
    }

    void Open(string panel, string button, string opened)
    {
        Click(panel, button);
        Game.RunUntil(() => PlayedGame.UI(opened) != null);
    }

    public void ClickEntry(string panel, string list, string title)
    {
        UIElement? entry = null;
        Game.RunUntil(() => (entry = InternalUtil.GetAssignChildrens(PlayedGame.UI(panel) as UIComponent,
            element => element is UIButton button && button.Title == title && button.Parent?.Name == list, false).FirstOrDefault()) != null);
        App.RunFrames(1); // it is put in its place
        Click(entry!);
    }
}
