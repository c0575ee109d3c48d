namespace Client;

/// <summary>The numbers that jump off whoever is hit or healed in a fight.</summary>
public sealed class DamageTextMgr : SingletonClass<DamageTextMgr>
{
    readonly Stack<DamageTextCom> _componentPool = [];

    public DamageTextMgr() => Stage.Current.Root.Add(view);

    /// <summary>The layer of the numbers, beneath panels and the views over the heads.</summary>
    public UIComponent view { get; } = new() { Name = "DamageTextList", Order = -1, Touchable = false };

    public void Emit(Transform owner, E_DamageType damageType, long hurt, E_ObjectType objectType)
    {
        if (!_componentPool.TryPop(out var number))
            view.Add(number = new DamageTextCom());
        number.SetHurt(owner, damageType, hurt, objectType);
    }

    public void ReturnComponent(DamageTextCom number) => _componentPool.Push(number);
}
