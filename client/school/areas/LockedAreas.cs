using System.Collections;

namespace Client;

/// <summary>
/// Wasteland that the player clears to win ground. To grid and camera it is a building of a type of its own. The next piece that
/// may be cleared shows a sign.
/// </summary>
public sealed class LockedAreas : SingletonClass<LockedAreas>
{
    const string AreaName = "LockUnopenArea", AreaCollider = "open_area_collider";
    const float BetweenEffects = 0.1f, RequestAfter = 1.5f;

    /// <summary>Pieces whose model is on its way, by their cell, with the sign that they will show.</summary>
    readonly Dictionary<int, string> awaited = [];

    /// <param name="isShowHeadTip">It is the next one.</param>
    public void LoadLockUnopenArea(uint tempId, string resName, int posIndex, int rowCount, int columnCount, string tipContent, bool isShowHeadTip)
    {
        if (Find(posIndex) != null || !awaited.TryAdd(posIndex, isShowHeadTip ? tipContent : ""))
            return;
        ModelLoad.Start(resName, isWanted: () => awaited.ContainsKey(posIndex), missing: () => awaited.Remove(posIndex), arrived: area =>
        {
            awaited.Remove(posIndex, out string? sign);
            area.Name = $"{AreaName}_{posIndex}";
            area.Transform.SetParent(Buildings.Instance.Group.Transform);
            area.Transform.Position = GridManager.Instance.GetWorldCenterPos(posIndex, rowCount, columnCount, ModelPointAnchor.Center);
            if (area.Transform.ChildCount > 0)
                Util.ResetTransform(area.Transform.Child(0), isPos: true, isRot: false, isScale: true, isLocal: true);
            var record = new BuildData
            {
                uid = area.Name, tempId = tempId, gridIndex = posIndex, rowCount = rowCount, columCount = columnCount, level = -1,
                buildCategory = (int)BUILDING_CATEGORY.BC_FUNCTION_BUILDING, buildTypeId = BuildData.LockedArea,
                buildState = BuildState.BuildFinish, name = string.IsNullOrEmpty(sign) ? tipContent : sign,
            };
            area.SetActive(!LuaHelper.GetSceneManager()!.isInOtherSchoolScene);
            area.Add<BuildSnapUnit>().Init(record);
            BuildDataMgr.Instance.AddData(area.Name, record);
            if (!string.IsNullOrEmpty(sign))
                HeadBuildInfoMgr.Instance.GetOrCreateHeadBuild(area.Transform, record);
        });
    }

    /// <summary>Clears a piece before the player's eyes, and then asks the server for it.</summary>
    public void PlayLockUnopenAreaFx(int areaId, int posIndex, bool isOpen) =>
        RoutineRunner.Run(DelayUpdateLockUnopenArea(areaId, posIndex, false, RequestAfter, null), nameof(LockedAreas));

    public IEnumerator DelayUpdateLockUnopenArea(int areaId, int posIndex, bool isOpen, float dealy, SceneObject? fxGo)
    {
        if (Buildings.Instance.PresentGroup == null)
            yield break;
        if (Find(posIndex) is { } area)
        {
            Util.Set3DGuideHandActive(area.Transform, false, false);
            SetTouchable(area, false);
            var effects = EffectsOf(area);
            for (int i = 0; i < effects?.ChildCount; i++)
            {
                yield return new WaitSeconds(i * BetweenEffects);
                if (!area.IsAlive())
                    break;
                effects.Child(i).Object.SetActive(true);
            }
        }
        yield return new WaitSeconds(dealy);
        fxGo.OrNull()?.DestroyNow();
        LogUtil.Log($"ObjectManager.要发送清理的荒地区域Id--->{areaId}");
        Util.CallMethod("Game.OnReqSceneAreaOpen", areaId);
    }

    /// <summary>The piece is cleared; the next one gets its sign.</summary>
    public void FinishSceneAreaOpen(int areaId, int posIndex, LuaTable? nextOpenTb)
    {
        using (nextOpenTb)
        {
            awaited.Remove(posIndex);
            int next = nextOpenTb?.Whole("iPosIndex") ?? -1;
            LogUtil.Log($"FinishSceneAreaOpen:{areaId}   {posIndex} {Buildings.Instance.PresentGroup?.Transform.ChildCount ?? 0}");
            foreach (var area in All().ToArray())
            {
                LogUtil.Log($"FinishSceneAreaOpen.FindChild-0-->:{CellOf(area)}   {posIndex} {next}");
                if (CellOf(area) == posIndex)
                    Remove(area);
            }
            if (nextOpenTb != null)
                GiveSign(next, nextOpenTb.Text("szCanOpenTip"));
        }
    }

    /// <summary>Lets a piece be cleared: it shows its sign, and what an attempt has changed is as before.</summary>
    public void GiveSign(int posIndex, string tip)
    {
        if (tip == "")
            return;
        if (awaited.ContainsKey(posIndex))
            awaited[posIndex] = tip;
        if (Find(posIndex) is not { } area || area.Get<BuildSnapUnit>()?.BuildData is not { } record)
            return;
        record.name = tip;
        SetTouchable(area, true);
        var effects = EffectsOf(area);
        for (int i = 0; i < effects?.ChildCount; i++)
            effects.Child(i).Object.SetActive(false);
        if (HeadBuildInfoMgr.Instance.TryGetHeadInfo(record.uid ?? "", out var view))
            view.UpdateInfoTip(tip, -1, "");
        else
            HeadBuildInfoMgr.Instance.GetOrCreateHeadBuild(area.Transform, record);
    }

    public void HideAllLockUnopenArea()
    {
        foreach (var area in All())
            area.SetActive(false);
    }

    /// <summary>The lowest locked area is the next one to open and shows its sign.</summary>
    public void ShowAllLockUnopenArea()
    {
        BuildSnapUnit? next = null;
        foreach (var area in All())
        {
            area.SetActive(true);
            if (area.Get<BuildSnapUnit>() is { BuildData.tempId: <= 100 } unit && (next == null || unit.TempId <= next.TempId))
                next = unit;
        }
        if (next?.BuildData is { name.Length: > 0 } build)
            HeadBuildInfoMgr.Instance.GetOrCreateHeadBuild(next.Transform, build);
    }

    /// <summary>The first one that shows its sign.</summary>
    public SceneObject? GetCurLockUnopenArea() => All().FirstOrDefault(area =>
        area.Get<BuildSnapUnit>()?.UUID is { } uid && HeadBuildInfoMgr.Instance.TryGetHeadInfo(uid, out _));

    /// <summary>The camera goes to that one.</summary>
    public void FollowCurrent()
    {
        if (GetCurLockUnopenArea() is { Transform.ChildCount: > 0 } area && GameUtil.FindChild(area.Transform.Child(0), "HeadPoint", true) is { } point)
            CameraController.Instance?.SetFollowTarget(point, new Vector3(-27, 8, 80), false, ConsiderAxis.None);
    }

    /// <summary>Those that the server has opened while the connection was lost.</summary>
    public void RemoveOpened()
    {
        if (Util.CallMethod("BuildingManager.GetAlreadyOpenAreaInfos", null) is not [LuaTable opened, ..])
            return;
        using (opened)
        {
            var ids = (opened.ToArray() ?? []).Where(id => id != null).Select(Convert.ToUInt32).ToHashSet();
            foreach (var area in All().Where(area => area.Get<BuildSnapUnit>()?.BuildData is { } build && ids.Contains(build.tempId)).ToArray())
                Remove(area);
        }
    }

    /// <summary>The school goes. Nothing that was begun there asks the server later.</summary>
    public void Forget()
    {
        awaited.Clear();
        RoutineRunner.Kill(nameof(LockedAreas));
    }

    static IEnumerable<SceneObject> All()
    {
        var group = Buildings.Instance.PresentGroup?.Transform;
        for (int i = 0; i < group?.ChildCount; i++)
        {
            if (group.Child(i).Name.StartsWith(AreaName, StringComparison.Ordinal))
                yield return group.Child(i).Object;
        }
    }

    static SceneObject? Find(int posIndex) => All().FirstOrDefault(area => CellOf(area) == posIndex);

    static int? CellOf(SceneObject area) => area.Get<BuildSnapUnit>()?.BuildData?.gridIndex;

    static Transform? EffectsOf(SceneObject area) => area.Transform.ChildCount > 1 ? area.Transform.Child(1) : null;

    static void SetTouchable(SceneObject area, bool isTouchable)
    {
        if (area.Transform.ChildCount > 0 && GameUtil.FindChild(area.Transform.Child(0), AreaCollider, true)?.Object.Get<MeshShape>() is { } shape)
            shape.Enabled = isTouchable;
    }

    static void Remove(SceneObject area)
    {
        string uid = area.Get<BuildSnapUnit>()?.UUID ?? area.Name;
        HeadBuildInfoMgr.Instance.RemoveHeadInfo(uid);
        BuildDataMgr.Instance.RemoveData(uid);
        area.DestroyNow();
    }
}
