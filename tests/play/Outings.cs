namespace Tests.Play;

/// <summary>
/// What leads a player out of his school, or hides it: what he presses for it, one after the other. Buttons have their names or
/// what stands on them, buildings their uids.
/// </summary>
public static class Outings
{
    public static readonly Dictionary<string, string[]> Beginnings = new()
    {
        ["visit"] = ["btnDuel", "云栖", "btnVisit"],
        ["visit to a planned school"] = ["btnDuel", "听涛", "btnVisit"],
        ["visit to nobody"] = ["btnDuel", "荒山小院", "btnVisit"],
        ["forge"] = ["b2", "btnEnter"],
        ["library"] = ["b3", "btnEnter"],
        ["first story"] = ["btnShow", "初见"],
        ["story of a guest"] = ["btnShow", "来客"],
        ["lesson"] = ["btnShow", "习剑"],
        ["look at the gate"] = ["btnShow", "山门生辉"],
        ["recruits"] = ["btnShow", "广开山门"],
        ["layout editor"] = ["btnBuild", "btnLayout"],
        ["layout on trial"] = ["btnBuild", "btnLayout", "btnLayouts"],
        ["layout editor in a trial"] = ["btnBuild", "btnLayout", "btnLayouts", "btnEdit"],
        ["new house"] = ["btnBuild", "炼器坊"],
        ["dungeon"] = ["btnBattle", "btnGo"],
        ["foreseen fight"] = ["btnBattle", "btnForesee"],
        ["duel"] = ["btnDuel", "btnGo"],
        ["duel of others"] = ["btnDuel", "btnWatch"],
        ["boss"] = ["讨伐魔君"],
        ["banquet"] = ["设宴"],
        ["shop"] = ["btnShop", "btnBuy"],
    };

    /// <summary>What ends an outing, or closes a window.</summary>
    public static readonly string[] WaysOut = ["btnClose", "btnBack", "btnEnd", "btnSkip", "btnLeave", "btnCancel"];

    /// <summary>The buttons of somebody who is at home.</summary>
    public static readonly string[] AtHome = ["btnShow", "btnTeam", "btnBattle", "btnDuel", "btnBuild", "btnGuide", "btnQuit"];
}
