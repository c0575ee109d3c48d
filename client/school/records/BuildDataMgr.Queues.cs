namespace Client;

/// <summary>Records that wait for their models, and those of layout templates.</summary>
public sealed partial class BuildDataMgr
{
    readonly Queue<BuildData> m_buildDataQue = [], m_otherBuildDataQue = [], m_templateBuildDataQue = [],
        m_otherTemplateBuildDataQue = [];
    readonly List<BuildData> m_templateBuildDataList = [], m_templatePreCreateBuildDataList = [];

    /// <summary>How many wait to be loaded.</summary>
    public int QueDataCount => m_buildDataQue.Count;
    /// <summary>How many of a visited school wait to be loaded.</summary>
    public int QueOtherDataCount => m_otherBuildDataQue.Count;
    /// <summary>How many of the layout on trial wait to be loaded.</summary>
    public int TemplateBuildDataCount => m_templateBuildDataQue.Count;
    /// <summary>How many wait to be loaded of a visited school's other layout.</summary>
    public int OtherTemplateBuildDataCount => m_otherTemplateBuildDataQue.Count;

    /// <summary>The building is loaded when its turn comes.</summary>
    public void EnqueueData(BuildData build) => m_buildDataQue.Enqueue(build);

    /// <summary>The next building to load, or nothing.</summary>
    public BuildData? DequeueData() => Next(m_buildDataQue);

    /// <summary>Drops what waits to be loaded.</summary>
    public void ClearBuildDataQue() => m_buildDataQue.Clear();

    /// <summary>Buildings of a visited school.</summary>
    public void EnqueueOtherData(BuildData build) => m_otherBuildDataQue.Enqueue(build);

    /// <summary>The next building of a visited school, or nothing.</summary>
    public BuildData? DequeueOtherData() => Next(m_otherBuildDataQue);

    /// <summary>Buildings of a visited school that show another layout.</summary>
    public void EnqueueOtherTemplateData(BuildData build) => m_otherTemplateBuildDataQue.Enqueue(build);

    /// <summary>The next building of a visited school's other layout, or nothing.</summary>
    public BuildData? DequeueOtherTemplateData() => Next(m_otherTemplateBuildDataQue);

    /// <summary>Drops what waits to be loaded of a visited school.</summary>
    public void ClearOtherData()
    {
        m_otherBuildDataQue.Clear();
        m_otherTemplateBuildDataQue.Clear();
    }

    /// <summary>Buildings of the layout that is on trial, loaded in their turn.</summary>
    public void EnqueueTemplateBuildData(BuildData build) => m_templateBuildDataQue.Enqueue(build);

    /// <summary>The next building of the layout on trial, or nothing.</summary>
    public BuildData? DequeueTemplateBuildData() => Next(m_templateBuildDataQue);

    /// <summary>Adds a building to the layout that is on trial.</summary>
    public void AddTemplateBuildData(BuildData buildData) => m_templateBuildDataList.Add(buildData);

    /// <summary>The buildings of the layout that is on trial.</summary>
    public List<BuildData> GetTemplateBuildDataList() => m_templateBuildDataList;

    public void RemoveTemplateBuildDataByUid(string uid) => Remove(m_templateBuildDataList, uid);

    public bool TryGetTemplateBuildData(string uid, out BuildData? buildData) => TryFind(m_templateBuildDataList, uid, out buildData);

    /// <summary>Buildings made in the layout editor and not saved yet.</summary>
    public void AddPreCreateTemplateBuildData(BuildData buildData) => m_templatePreCreateBuildDataList.Add(buildData);

    /// <summary>What the player has made in the editor and not saved yet.</summary>
    public List<BuildData> GetPreCreateTemplateBuildDataList() => m_templatePreCreateBuildDataList;

    public void RemovePreCreateTemplateBuildData(BuildData buildData) => Remove(m_templatePreCreateBuildDataList, buildData.uid);

    public bool TryGetPreCreateBuildData(string uid, out BuildData? buildData) =>
        TryFind(m_templatePreCreateBuildDataList, uid, out buildData);

    /// <summary>Forgets what was made in the layout editor and not saved.</summary>
    public void ClearPreCreateBuildDataList() => m_templatePreCreateBuildDataList.Clear();

    /// <summary>Forgets the layout that is on trial.</summary>
    public void ClearTemplateBuildData()
    {
        m_templateBuildDataQue.Clear();
        m_templateBuildDataList.Clear();
        m_templatePreCreateBuildDataList.Clear();
    }

    /// <summary>A building that has gone needs no model any more.</summary>
    void StopWaiting(BuildData build)
    {
        for (int i = m_buildDataQue.Count; i > 0; i--)
        {
            if (m_buildDataQue.Dequeue() is var waiting && waiting != build)
                m_buildDataQue.Enqueue(waiting);
        }
    }

    static BuildData? Next(Queue<BuildData> queue) => queue.TryDequeue(out var build) ? build : null;

    static void Remove(List<BuildData> list, string? uid)
    {
        int index = list.FindIndex(build => build.uid == uid);
        if (index >= 0)
            list.RemoveAt(index);
    }

    static bool TryFind(List<BuildData> list, string uid, out BuildData? found) =>
        (found = list.Find(build => build.uid == uid)) != null;
}
