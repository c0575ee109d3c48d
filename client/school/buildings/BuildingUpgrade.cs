namespace Client;

/// <summary>A building gets another model, as after an upgrade: it takes the old one's place, whose people and view stay.</summary>
public static class BuildingUpgrade
{
    /// <param name="isConfirmed">The server is told once more where the building stands.</param>
    public static void ReplaceBuildingModel(BuildData build, SceneObject old, bool isConfirmed)
    {
        if (ModelRow.Find(build.modelId)?.Name is not { } name)
            return;
        var buildings = Buildings.Instance;
        BuildingLoader.Instance.Free--;
        BuildingLoader.Instance.LoadModel(name, copy =>
        {
            // a later upgrade has a load of its own; without an object the building is loaded when the player comes back
            if (!BuildingLoader.IsKept(build) || ModelRow.Find(build.modelId)?.Name != name || buildings.Find(build.uid) is not { } standing)
                copy.DestroyNow();
            else
                SwapModel(build, copy, standing, isConfirmed);
        }, missing: () =>
        {
            if (buildings.Find(build.uid) == old)
                buildings.TakeDown(build.uid);
        });
    }

    /// <summary>While a layout template is shown, it says where a building stands.</summary>
    public static void TakeTemplatePlace(BuildData build)
    {
        if ((Buildings.Instance.IsTemplateShown || Util.CallMethod("SchoolLayoutTemplateCtrl.IsSelectSchoolTemplateMode", null) is [true, ..])
            && Util.CallMethod("SchoolLayoutTemplateCtrl.GetCuSelectLayoutTemplateByFuncBuildType", build.uid, build.buildTypeId, build.gridIndex)
                is [{ } cell, { } rotation, ..])
            (build.gridIndex, build.rotationAngle) = (Convert.ToInt32(cell), Convert.ToInt32(rotation));
    }

    static void SwapModel(BuildData build, SceneObject copy, SceneObject old, bool isConfirmed)
    {
        string uid = build.uid ?? "";
        var (editor, scene) = (SchoolLayoutEditorPanel.Instance, LuaHelper.GetSceneManager()!);
        bool isEdited = editor.SelectBuildSnapUnit?.UUID == uid;
        Util.SetSceneObjectGray(copy, false, "");
        // before it hangs below the root, which rests while the player is in a room
        var unit = copy.Add<BuildSnapUnit>();
        var root = copy.Transform;
        root.SetParent(Buildings.Instance.Group.Transform);
        (root.LocalEuler, root.LocalScale) = (Vector3.Zero, build.scale);
        root.Child(0).Object.SetActive(true);
        TakeTemplatePlace(build);
        root.Position = isEdited ? old.Transform.Position : Buildings.PlaceOf(build);
        Buildings.Turn(copy, build.rotationAngle);
        if (isConfirmed)
            scene.ReqUpdateBuildingMove(build.tempId, build.cusGridIndex, build.cusGridIndex, build.cusRotationAngle);
        unit.Init(build);
        // the player may have moved the building since, and not saved it
        if (old.Get<BuildSnapUnit>() is { } before)
            (unit.InitOldGridIndex, unit.InitOldRotationAngle) = (before.InitOldGridIndex, before.InitOldRotationAngle);

        MoveIn(old, root);
        if (build.IsFunctionBuilding)
            BuildingEffects.ShowPortal(build, root.Child(0), true);
        Buildings.Instance.Objects[uid] = copy;
        HeadBuildInfoMgr.Instance.GetOrCreateHeadBuild(root, build);
        if (!scene.IsInOwnSchool)
            HeadBuildInfoMgr.Instance.HideHeadInfo(uid);
        if (isEdited)
        {
            editor.SelectBuildModel = root;
            editor.ShowEditorMenu();
        }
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
