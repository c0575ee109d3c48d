namespace Client;

/// <summary>
/// On everybody who can stand in a fight or talks in a scene: who it is, the view over the head, and talk. What people get wrong:
/// the kind is set when the component is added, the record only by <see cref="Init"/>, which everybody must call.
/// </summary>
[LuaBound]
public abstract partial class CombatUnitCtrl : Component
{
    public string uuid = "";
    /// <summary>Its store owns it.</summary>
    public UnitData unitData = new();
    public E_ObjectType objectType;

    Animator? animator;

    public E_UnitType UnitType { get; set; }

    /// <summary>On the unit itself, or on its model.</summary>
    public Animator? CurAnimtor => animator = animator.OrNull() ?? Object.Get<Animator>() ?? Transform.Find("Model")?.Object.Get<Animator>();

    public virtual void OnAwake() { }

    public virtual void OnStart() { }

    /// <param name="kind">None keeps the kind that the component has.</param>
    /// <param name="initHead">Shows the view over the head too.</param>
    public void Init(UnitData record, E_ObjectType kind, bool initHead)
    {
        (unitData, uuid) = (record, record.uid ?? "");
        if (kind != E_ObjectType.None)
            objectType = kind;
        if (initHead)
            InitHeadInfo();
    }

    protected sealed override void OnCreated() => OnAwake();

    protected sealed override void OnFirstFrame() => OnStart();

    protected virtual void AddListener() { }

    protected virtual void RemoveListener() { }

    protected override void OnEnabled() => AddListener();

    protected override void OnDisabled() => RemoveListener();

    protected override void OnDestroyed() => HeadUnitInfoMgr.Instance.RemoveHeadInfo(uuid);
}
