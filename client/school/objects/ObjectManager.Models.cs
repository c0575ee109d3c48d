namespace Client;

/// <summary>A building that gets another model, as after an upgrade.</summary>
public sealed partial class ObjectManager
{
    /// <summary>Puts a new model in the old one's place; its people and its view stay.</summary>
    /// <param name="isConfirmed">The server is told once more where the building stands.</param>
    void ReplaceBuildingModel(BuildData build, SceneObject old, bool isConfirmed)
    {
        if (ModelNameOf(build.modelId) is not { } name)
            return;
        string uid = build.uid ?? "";
        buildLoadCntPerFrame--;
        LoadModel(name, copy =>
        {
            // a later upgrade has a load of its own; without an object the building is loaded when the player comes back
            if (!IsKept(build) || ModelNameOf(build.modelId) != name || GetBuildingGo(uid) is not { } standing)
                copy.DestroyNow();
            else
                SwapModel(build, copy, standing, isConfirmed);
        }, () =>
        {
            if (GetBuildingGo(uid) != old)
                return;
            m_buildUnitGoDict.Remove(uid);
            old.DestroyNow();
        });
    }

    void SwapModel(BuildData build, SceneObject copy, SceneObject old, bool isConfirmed)
    {
        string uid = build.uid ?? "";
        var editor = SchoolLayoutEditorPanel.Instance;
        bool isEdited = editor.SelectBuildSnapUnit?.UUID == uid;
        Util.SetSceneObjectGray(copy, false, "");
        // before it hangs below the root, which rests while the player is in a room
        var unit = copy.Add<BuildSnapUnit>();
        var root = copy.Transform;
        root.SetParent(GetBuildingGoGroup().Transform);
        (root.LocalEuler, root.LocalScale) = (Vector3.Zero, build.scale);
        root.Child(0).Object.SetActive(true);
        TakeTemplatePlace(build);
        root.Position = isEdited ? old.Transform.Position : PlaceOf(build);
        Turn(copy, build.rotationAngle);
        if (isConfirmed)
            SceneMgr.ReqUpdateBuildingMove(build.tempId, build.cusGridIndex, build.cusGridIndex, build.cusRotationAngle);
        unit.Init(build);
        // the player may have moved the building since, and not saved it
        if (old.Get<BuildSnapUnit>() is { } before)
            (unit.InitOldGridIndex, unit.InitOldRotationAngle) = (before.InitOldGridIndex, before.InitOldRotationAngle);

        MoveIn(old, root);
        if (build.IsFunctionBuilding && HasPortal(build))
            SetBuildEffectActive(root.Child(0), Portal, true, "");
        m_buildUnitGoDict[uid] = copy;
        GetOrCreateHeadBuild(root, build);
        if (!IsInOwnSchool)
            HeadBuildInfoMgr.Instance.HideHeadInfo(uid);
        if (isEdited)
        {
            editor.SelectBuildModel = root;
            editor.ShowEditorMenu();
        }
    }

    /// <summary>While a layout template is shown, it says where a building stands.</summary>
    void TakeTemplatePlace(BuildData build)
    {
        if ((isBuildLayoutMode || Util.CallMethod("SchoolLayoutTemplateCtrl.IsSelectSchoolTemplateMode", null) is [true, ..])
            && Util.CallMethod("SchoolLayoutTemplateCtrl.GetCuSelectLayoutTemplateByFuncBuildType", build.uid, build.buildTypeId, build.gridIndex)
                is [{ } cell, { } rotation, ..])
            (build.gridIndex, build.rotationAngle) = (Convert.ToInt32(cell), Convert.ToInt32(rotation));
    }

    /// <summary>The people of the old building move into the new one.</summary>
    static void MoveIn(SceneObject old, Transform root)
    {
        if (GameUtil.FindChild(old, "npcPoint", true) is { } from && GameUtil.FindChild(root, "npcPoint", true) is { } to)
        {
            while (from.ChildCount > 0)
                from.Child(0).SetParent(to, keepWorld: false);
        }
        old.DestroyNow();
    }
}
