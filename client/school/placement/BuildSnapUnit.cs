namespace Client;

/// <summary>
/// Ties a building's record to its object: keeps it on the ground and in the middle of its cell, and shows the player where
/// it may not stand. The root never turns; the rotation is that of its first child, the model. There are three places: the
/// current one in the record, the last confirmed one (a cancel goes back to it), and the one at the start of the edit.
/// </summary>
[InContent, LuaBound]
public sealed partial class BuildSnapUnit : Component
{
    const float FollowGroundSeconds = 5, UnknownHeight = -100;

    readonly Listeners listeners = new();
    /// <summary>Missing until the component is made, which waits while a story hides the school.</summary>
    Transform m_modelTran = null!;
    Transform? chuansongPoint;
    MyRectGrid? m_grid;
    BuildData? m_buildData;
    BuildState m_buildState;
    int m_oldRotationAngle, m_initOldRotationAngle, m_initOldGridIndex;
    float m_curY = UnknownHeight, m_oldPosY = UnknownHeight, m_initOldPosY = UnknownHeight;
    float m_initCheckHeight = FollowGroundSeconds;
    bool m_isInitTerrainHeight;
    Vector3 m_modelInitScale = Vector3.One;
    Collider m_modelCollider = null!;

    /// <summary>The last overlap was found by a test that did not ask for the building's state.</summary>
    public bool isFroceCheck;

    /// <summary>Kept for the scripts.</summary>
    public bool IsCanMove;

    /// <summary>Last confirmed cell.</summary>
    public int OldGridIndex { get; set; }

    /// <summary>The building may be dragged and is tested against others.</summary>
    public bool IsEnableEditor { get; set; }

    /// <summary>It has been dragged, or found to overlap, since it was selected: only then its colour changes.</summary>
    public bool IsDrag { get; set; }

    public bool IsSelect { get; set; }

    /// <summary>The cell that the server knows.</summary>
    public int InitOldGridIndex { get => m_initOldGridIndex; set => m_initOldGridIndex = value; }
    /// <summary>Degrees at the start of the edit.</summary>
    public int InitOldRotationAngle { get => m_initOldRotationAngle; set => m_initOldRotationAngle = value; }
    /// <summary>Height at the start of the edit, in world units.</summary>
    public float InitOldPosY { get => m_initOldPosY; set => m_initOldPosY = value; }
    /// <summary>Always 0.</summary>
    public int InitOldTemplateGridIndex => 0;
    /// <summary>Always 0.</summary>
    public int InitOldTemplateRotationAngle => 0;
    /// <summary>The scale that the model was made with.</summary>
    public Vector3 modelInitScale => m_modelInitScale;

    public BuildData? BuildData => m_buildData;
    public int GridIndex { get => Record.gridIndex; set => Record.gridIndex = value; }
    public int RotationAngle { get => Record.rotationAngle; set => Record.rotationAngle = value; }
    public int Row { get => Record.rowCount; set => Record.rowCount = value; }
    public int Colum { get => Record.columCount; set => Record.columCount = value; }
    public int Level => Record.level;
    public uint TempId => Record.tempId;
    public string? UUID => m_buildData?.uid;
    public bool IsNotCanMove => Record.isNotCanMove;

    public BuildState BuildState
    {
        get => m_buildState;
        set => m_buildState = Record.buildState = value;
    }

    Transform m_cacheTransform => Transform;
    BuildData Record => m_buildData ?? throw new InvalidOperationException($"The building \"{Name}\" has no record yet.");
    MyRectGrid? Grid => m_grid.OrNull() ?? (m_grid = GridManager.Instance.GetMapGrid);

    /// <summary>Height of the root, which stands on the ground as soon as that has been found.</summary>
    float CurrentHeight => m_isInitTerrainHeight ? m_curY : m_cacheTransform.Position.Y;

    /// <summary>Ties a record to it and puts it on the ground.</summary>
    public void Init(BuildData unitData)
    {
        UpdateBuildData(unitData);
        FollowGround();
    }

    /// <summary>Ties another record to it, whose place counts as confirmed.</summary>
    public void UpdateBuildData(BuildData unitData)
    {
        m_buildData = unitData;
        OldGridIndex = m_initOldGridIndex = unitData.gridIndex;
        m_oldRotationAngle = m_initOldRotationAngle = unitData.rotationAngle;
        m_initOldPosY = m_cacheTransform.Position.Y;
    }

    /// <summary>Sets the state, if the uid is its own.</summary>
    public void OnBuildFinished(string uid)
    {
        if (m_buildData != null && uid == UUID)
            BuildState = BuildState.BuildFinish;
    }

    protected override void OnCreated()
    {
        m_modelTran = Transform.ChildCount > 0 ? Transform.Child(0) : Transform;
        m_modelInitScale = m_modelTran.LocalScale;
        chuansongPoint = m_modelTran.Find("fx_ChuanSongPoint");
        var body = m_modelTran.Object.GetOrAdd<Body>();
        (body.IsKinematic, body.UsesGravity, body.IsFrozen) = (false, false, true);
        m_modelCollider = FindModelCollider();
        m_modelCollider.IsTrigger = true;
        m_modelTran.Object.GetOrAdd<BuildIntersectionTrigger>().SetSnappingScript(this, m_modelCollider);
        FindRefGrid();
        FindObstacles();

        listeners.On<string, BuildState, bool>(Event_Name.SureBuildUnit, OnSure);
        listeners.On<string, BuildState>(Event_Name.CancelBuildUnit, OnCancel);
        listeners.On<string>(Event_Name.BuildFinished, OnBuildFinished);
        listeners.On(Event_Name.OnInitAstarDataComplete, UpdateObstaclesAtOnce);
    }

    protected override void OnDestroyed()
    {
        listeners.End();
    }

    Collider FindModelCollider()
    {
        var model = m_modelTran.Object;
        if (model.Get<BoxShape>() is { } box)
            return box;
        if (m_modelTran.ChildCount > 0 && m_modelTran.Child(0) is { } first && first.Name == m_modelTran.Name + "_Box"
            && first.Object.Get<MeshShape>() is { } mesh)
        {
            mesh.IsConvex = true;
            return mesh;
        }
        return model.Add<BoxShape>();
    }
}
