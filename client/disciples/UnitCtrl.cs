namespace Client;

/// <summary>Base of what drives a unit of the school.</summary>
[LuaBound]
public abstract class UnitCtrl : QVBehaviour
{
    /// <summary>Of its model; nothing while there is none.</summary>
    public Animator? CurAnimtor { get; set; }

    public E_UnitType UnitType { get; set; }

    protected virtual void OnAwake() { }

    protected virtual void OnStart() { }

    protected sealed override void OnCreated() => OnAwake();

    protected sealed override void OnFirstFrame() => OnStart();
}
