using System.Text.RegularExpressions;

namespace Client;

/// <summary>What stands over heads and buildings, and what people say.</summary>
static partial class Util
{
    const int MostFollowed = 2;

    /// <summary>Refreshes the views over all buildings of a type.</summary>
    /// <param name="buildTypeId">A number of BUILDING_NAME_ID.</param>
    [LuaBound]
    public static void OnUpdateBuildHead(int buildTypeId)
    {
        foreach (var build in BuildDataMgr.Instance.GetBuildDataList())
        {
            if (build.buildTypeId == buildTypeId)
                HeadBuildInfoMgr.Instance.UpdateHeadInfo(build);
        }
    }

    /// <summary>Refreshes the title over one of the people of the school.</summary>
    /// <param name="unitId">The template of the person.</param>
    [LuaBound]
    public static void OnUpdateUnitHead(int unitId) => HeadUnitInfoMgr.Instance.ShowTitle(unitId);

    /// <summary>Shows somebody who has been kept hidden so far.</summary>
    /// <param name="tempHeadGui">The address of a picture for the line above the name; empty for none.</param>
    public static void UpdateNpcTitleInfo(SceneObject npcGo, NpcCombatCtrl combatCtrl, string? tempHeadGui)
    {
        npcGo.SetActive(true);
        combatCtrl.unitData.isOpen = true;
        if (!HeadUnitInfoMgr.Instance.TryGetHeadInfo(combatCtrl.uuid, out var view))
            return;
        view.Show();
        if (!string.IsNullOrEmpty(tempHeadGui))
            view.UpdateOtherName($"<img src='{tempHeadGui}'>");
    }

    /// <summary>Shows or hides the views over all buildings.</summary>
    [LuaBound]
    public static void SetBuildHeadRootActive(bool isActive)
    {
        if (isActive)
            HeadBuildInfoMgr.Instance.ShowRoot();
        else
            HeadBuildInfoMgr.Instance.HideRoot();
    }

    /// <summary>The point over the head of a fighter, where a talk bubble belongs.</summary>
    /// <param name="objType">0 the player's disciples, 1 their opponents.</param>
    /// <param name="setUpPos">Place in the formation; below 1 one of the first two that still stands.</param>
    [LuaBound]
    public static Transform? FindSchoolQCDialogHeadPoint(int objType, int setUpPos)
    {
        if (objType is not (0 or 1))
            return null;
        if (setUpPos < 1)
        {
            int alive = objType == 0 ? TranscriptMgr.Instance.GetPlayerLiveCount() : TranscriptMgr.Instance.GetRobotLiveCount();
            setUpPos = Math.Min(alive, MostFollowed);
        }
        var fighter = World.AllTagged(objType == 0 ? GameConst.CombatPlayerTag : GameConst.RobotTag)
            .Find(fighter => fighter.Get<QVAIController>()?.setUpPos == setUpPos);
        return fighter is { Transform.ChildCount: > 0 } ? FindChild(fighter.Transform.Child(0), "HeadPoint", true) : null;
    }

    /// <summary>Lets somebody say a text, for so many seconds.</summary>
    [LuaBound]
    public static void ShowPlayerUnitSpecDialog(string uuid, string content, float duration, bool isLimitCnt, bool isAllScene) =>
        HeadUnitInfoMgr.Instance.UpdateSpecDialogInfo(uuid, content, duration, isLimitCnt, isAllScene);

    /// <summary>Lets somebody say texts of a row of "ServerParameter".</summary>
    [LuaBound]
    public static void ShowPlayerUnitDialog(string uuid, int dialogId, int specCount, bool isLimitCnt, bool isAllScene) =>
        HeadUnitInfoMgr.Instance.UpdateDialogInfo(uuid, dialogId, specCount, isLimitCnt, isAllScene);

    /// <summary>Puts pictures in place of the names of faces: "&lt;face_01&gt;".</summary>
    [LuaBound]
    public static string ConvertRichDialogContent(string content) => FaceName().Replace(content, found =>
        $"<img src='{Packages.AddressOf("ItemFace", found.Value.Replace("<", "").Replace(">", ""))}'width='25' height='25'>");

    [GeneratedRegex(@"<\S*>")]
    private static partial Regex FaceName();

    /// <summary>Shows or hides everything that stands above heads and buildings.</summary>
    public static void SetSceneHeadInfoActive(bool isActive)
    {
        if (isActive)
        {
            HeadBuildInfoMgr.Instance.ShowRoot();
            HeadUnitInfoMgr.Instance.ShowRoot();
        }
        else
        {
            HeadBuildInfoMgr.Instance.HideRoot();
            HeadUnitInfoMgr.Instance.HideRoot();
        }
    }
}
