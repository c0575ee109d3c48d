namespace Client;

/// <summary>Draws a point in one of several boxes, each given by its two corners.</summary>
[InContent(Name = "QVAITree.QVListRandomVector3")]
public sealed class QVListRandomVector3 : ActionTask<TreeOwner>
{
    /// <summary>On this axis the point lies at the lower corner.</summary>
    public Param<IgnoreAxis> ignoreAxis = new(IgnoreAxis.None);

    public Param<List<Vector3>> minVectorList = new(), maxVectorList = new();
    public Param<Vector3> resultVector = new();

    protected override void OnStart()
    {
        if (minVectorList.Value is not { Count: > 0 } lowest || maxVectorList.Value is not { Count: > 0 } highest)
        {
            resultVector.Value = Vector3.Zero;
            LogUtil.LogWarning("QVListRandomVector3:随机的最小向量列表或者最大的向量列表数据异常");
        }
        else if (lowest.Count != highest.Count)
        {
            LogUtil.LogWarning("QVListRandomVector3:随机的最小向量列表和最大的向量列表长度不一致");
        }
        else
        {
            int box = Chance.Range(0, lowest.Count);
            resultVector.Value = Draw(lowest[box], highest[box], ignoreAxis.Value);
        }
        End(true);
    }

    static Vector3 Draw(Vector3 from, Vector3 to, IgnoreAxis ignored) => new(
        ignored == IgnoreAxis.X ? from.X : Chance.Range(from.X, to.X),
        ignored == IgnoreAxis.Y ? from.Y : Chance.Range(from.Y, to.Y),
        ignored == IgnoreAxis.Z ? from.Z : Chance.Range(from.Z, to.Z));
}
