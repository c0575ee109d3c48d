namespace Client;

/// <summary>
/// Tells the server where buildings stand now. It knows a building by its kind and cell alone, so nothing may come to a cell
/// that another one of its kind has still to leave.
/// </summary>
public static class BuildingMoves
{
    /// <summary>From where the server has the building to where it stands.</summary>
    public static void SendMove(BuildData build)
    {
        LuaHelper.GetSceneManager()!.ReqUpdateBuildingMove(build.tempId, build.cusGridIndex, build.gridIndex, build.rotationAngle);
        (build.cusGridIndex, build.cusRotationAngle) = (build.gridIndex, build.rotationAngle);
    }

    /// <summary>First goes whoever comes to a free cell.</summary>
    public static void SendMoves(List<BuildSnapUnit> moved)
    {
        var taken = moved.Select(unit => unit.InitOldGridIndex).ToHashSet();
        while (moved.Count > 0)
        {
            int next = moved.FindIndex(unit => unit.GridIndex == unit.InitOldGridIndex || !taken.Contains(unit.GridIndex));
            if (next < 0 && ChangePlaces(moved))
                continue;
            var unit = moved[Math.Max(next, 0)];
            moved.Remove(unit);
            taken.Remove(unit.InitOldGridIndex);
            if (!unit.IsPlaceInfoChange(false))
                continue;
            SendMove(unit.BuildData!);
            unit.UpdateOldInfo(unit.GridIndex, unit.RotationAngle);
        }
    }

    /// <summary>In a circle two of a kind look the same afterwards when the one that has the cell already stays there.</summary>
    static bool ChangePlaces(List<BuildSnapUnit> circle)
    {
        foreach (var comes in circle)
        {
            if (circle.Find(unit => unit.InitOldGridIndex == comes.GridIndex && unit.TempId == comes.TempId) is not { } stays)
                continue;
            var (cell, rotation) = (stays.GridIndex, stays.RotationAngle);
            stays.StandAt(comes.GridIndex, comes.RotationAngle);
            comes.StandAt(cell, rotation);
            return true;
        }
        return false;
    }
}
