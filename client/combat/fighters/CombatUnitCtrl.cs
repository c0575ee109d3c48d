namespace Client;

/// <summary>
/// On everybody who can stand in a fight or talks in a scene: who it is, its hit points, the view over the head, and talk. What
/// people get wrong: the kind is set when the component is added, the record only by <see cref="Init"/>, which everybody must
/// call, also for a copy; a monster has no hit points before <see cref="ResetHP"/>, and falls at the first blow.
/// </summary>
[LuaBound]
public abstract partial class CombatUnitCtrl : Component
{
    public string uuid = "";
    /// <summary>Its store owns it.</summary>
    public UnitData unitData = new();
    public E_ObjectType objectType;
    /// <summary>At 0 and below the unit has fallen. A heal may lift it above <see cref="maxHp"/>, which is the bar's alone.</summary>
    public long hp, maxHp;

    Animator? animator;
    QVAIController? controller;
    FighterLook? look;

    public E_UnitType UnitType { get; set; }

    /// <summary>On the unit itself, or on its model.</summary>
    public Animator? CurAnimtor => animator = animator.OrNull() ?? Object.Get<Animator>() ?? Transform.Find("Model")?.Object.Get<Animator>();

    /// <summary>Nobody leads those who only stand in a scene.</summary>
    public QVAIController? aiController => controller = controller.OrNull() ?? Object.Get<QVAIController>();

    /// <summary>Called by the host when the unit is made.</summary>
    public virtual void OnAwake() { }

    /// <summary>Called by the host before the unit's first frame.</summary>
    public virtual void OnStart() { }

    /// <summary>Tells the unit who it is.</summary>
    /// <param name="kind">None keeps the kind that the component has.</param>
    /// <param name="initHead">Shows the view over the head too.</param>
    public void Init(UnitData record, E_ObjectType kind, bool initHead)
    {
        (unitData, uuid) = (record, record.uid ?? "");
        if (kind != E_ObjectType.None)
            objectType = kind;
        look = aiController == null ? null : new FighterLook(Transform);
        if (initHead)
            InitHeadInfo();
    }

    protected sealed override void OnCreated() => OnAwake();

    protected sealed override void OnFirstFrame() => OnStart();

    protected override void OnEnabled() => AddListener();

    protected override void OnDisabled()
    {
        RemoveListener();
        CancelCalls(nameof(DelayShowDieEffect));
        CancelCalls(nameof(DelayDissolve));
        CancelCalls(nameof(DelayHideObj));
        look?.Reset();
    }

    protected override void OnDestroyed() => HeadUnitInfoMgr.Instance.RemoveHeadInfo(uuid);

    /// <summary>A copy is nobody yet, or it would take its model's blows, and its view when it goes.</summary>
    protected override void OnCopied(Component original, ObjectCopy copy) => (uuid, unitData, hp, maxHp) = ("", new(), 0, 0);
}
