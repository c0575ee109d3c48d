using System.Reflection;

namespace Tests.School;

public class BuildDataTests
{
    readonly BuildDataMgr store = new();

    [Theory]
    [InlineData(new int[0], -10000)]
    [InlineData(new[] { -10000, -10003 }, -10004)]
    [InlineData(new[] { -9999 }, -10000)]
    public void The_next_stored_building_gets_a_cell_below_all_others(int[] stored, int next)
    {
        foreach (int cell in stored)
            store.AddData($"s{cell}", new BuildData { isStorage = true, gridIndex = cell });
        store.AddData("standing", new BuildData { gridIndex = -20000 });
        Assert.Equal(next, store.GetStorageBuildMinIndex());
    }

    [Fact]
    public void Constructions_are_counted_once_and_updates_keep_the_key()
    {
        store.AddData("a", new BuildData { uid = "a", completeTime = 9, buildTypeId = 3 });
        store.AddData("a", new BuildData { uid = "other", completeTime = 9 });
        store.AddData("wall", new BuildData { uid = "wall", buildTypeId = -100 });
        Assert.Equal(1, store.CurInBuildCount);

        store.UpdateData("a", new BuildData { uid = "b", gridIndex = 57, rotationAngle = 90, buildTypeId = 3 });
        var build = Assert.Single(store.GetBuildDataList());
        Assert.Equal(("b", 57, 90, 57, 90), (build.uid, build.gridIndex, build.rotationAngle, build.cusGridIndex, build.cusRotationAngle));
        Assert.True(store.ContainsData("a") && !store.ContainsData("b"));

        store.AddPreDeleteBuildData("a");
        Assert.Same(build, Assert.Single(store.GetPreDeleteBuildDataList()));
        store.ClearAllData();
        Assert.Equal((0, 0), (store.CurInBuildCount, store.GetPreDeleteBuildDataList().Count));
    }

    [Fact]
    public void A_record_given_back_twice_serves_one_owner()
    {
        BuildData.ClearPool();
        var record = new BuildData { uid = "a", gridIndex = 5, buildState = BuildState.InBuild };
        BuildData.ReclaimObject(record);
        BuildData.ReclaimObject(record);
        var again = BuildData.CreateObject();
        Assert.Same(record, again);
        Assert.NotSame(record, BuildData.CreateObject());
        Assert.Equal(("a", 0, BuildState.None), (again.uid, again.gridIndex, again.buildState));
    }

    [Fact]
    public void No_field_is_forgotten_when_a_record_is_copied_or_given_back()
    {
        var fields = typeof(BuildData).GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.DeclaredOnly);
        var record = new BuildData();
        foreach (var field in fields)
            field.SetValue(record, field.FieldType == typeof(Vector3) ? new Vector3(2) : field.FieldType == typeof(bool) ? true
                : field.FieldType.IsEnum ? BuildState.Mature : Convert.ChangeType(7, field.FieldType));
        string[] ownPlace = ["gridIndex", "rowCount", "columCount", "cusGridIndex", "cusRotationAngle", "farmlastproducetime"];
        var copy = record.Clone();
        Assert.Equal(ownPlace.Order(), fields.Where(field => !Equals(field.GetValue(copy), field.GetValue(record))).Select(field => field.Name).Order());
        record.Reset();
        Assert.All(fields, field => Assert.Equal(field.GetValue(new BuildData()), field.GetValue(record)));
    }
}
