namespace Practice;

/// <summary>Wasteland, which is cleared piece by piece in the order of its table.</summary>
sealed class AreaService : Service
{
    const string Areas = "AreaTemplate";

    public AreaService() => On(ServerRole.Gate, MessageId.OpenArea, Open);

    public override void Welcome(Visitor visitor)
    {
        foreach (uint area in visitor.Owner.OpenAreas.Order())
            Tell(visitor, area);
    }

    static void Open(Visitor visitor, ByteBuffer body)
    {
        uint area = (uint)body.ReadInt(), price = Tables.Get(Areas, area, "iSilver");
        if (!Tables.Has(Areas, area) || area > 1 && !visitor.Owner.OpenAreas.Contains(area - 1))
            throw new RefusedException("这里还不能清理");
        if (visitor.Owner.OpenAreas.Contains(area))
            throw new RefusedException("这里已经清理过了");
        if (visitor.Owner[CharacterField.Silver] < price)
            throw new RefusedException("灵石不足");
        visitor.Owner[CharacterField.Silver] -= price;
        visitor.Owner.OpenAreas.Add(area);
        visitor.SendCharacter(changed: CharacterField.Silver);
        Tell(visitor, area);
    }

    static void Tell(Visitor visitor, uint area) => visitor.Send(MessageId.AreaOpened, answer =>
    {
        answer.WriteInt((int)area);
        answer.WriteInt((int)Tables.Get(Areas, area, "iPosIndex"));
        answer.WriteInt(Tables.Has(Areas, area + 1) ? (int)area + 1 : 0);
    });
}
