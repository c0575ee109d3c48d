namespace Client;

// Records are copied in these groups alone, so a new field needs its line here and nowhere else. Whoever takes the server's word
// for a building takes them all, except for what TakeModel has: that changes when the object does.
public partial class BuildData
{
    /// <summary>What the building is.</summary>
    internal void TakeKind(BuildData from) =>
        (tempId, level, name, buildCategory, buildTypeId) = (from.tempId, from.level, from.name, from.buildCategory, from.buildTypeId);

    /// <summary>What stands there, and on how many cells.</summary>
    internal void TakeModel(BuildData from) => (modelId, rowCount, columCount) = (from.modelId, from.rowCount, from.columCount);

    internal void TakeState(BuildData from) => (buildState, completeTime) = (from.buildState, from.completeTime);

    internal void TakeProduction(BuildData from)
    {
        (produceTime, farmlastproducetime, storage) = (from.produceTime, from.farmlastproducetime, from.storage);
        (farmseedid, farmseedcnt) = (from.farmseedid, from.farmseedcnt);
    }

    /// <summary>A place that the server knows is also the one in the player's own layout.</summary>
    internal void TakePlace(BuildData from)
    {
        gridIndex = cusGridIndex = from.gridIndex;
        rotationAngle = cusRotationAngle = from.rotationAngle;
    }

    /// <summary>Where the server has it: what was done since, or a layout template, no longer counts.</summary>
    internal void ReturnToOwnPlace() => (gridIndex, rotationAngle) = (cusGridIndex, cusRotationAngle);

    /// <summary>All that only buildings have; who it is stays.</summary>
    void TakeAll(BuildData from)
    {
        TakeState(from);
        TakeProduction(from);
        TakeModel(from);
        (gridIndex, rotationAngle, cusGridIndex, cusRotationAngle) = (from.gridIndex, from.rotationAngle, from.cusGridIndex, from.cusRotationAngle);
        (buildCategory, buildTypeId, scale) = (from.buildCategory, from.buildTypeId, from.scale);
        (charOid, isPayavisit, payavisitCharOid, cansteal) = (from.charOid, from.isPayavisit, from.payavisitCharOid, from.cansteal);
        (isStorage, isNotCanMove, isTemplateLayout) = (from.isStorage, from.isNotCanMove, from.isTemplateLayout);
    }
}
