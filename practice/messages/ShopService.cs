using System.Security.Cryptography;
using System.Text;

namespace Practice;

/// <summary>What is sold for money. An order is written first, and its goods are handed out once.</summary>
sealed class ShopService : Service
{
    sealed record Product(string Name, int Amount, uint Silver);

    static readonly Dictionary<int, Product> Products = new() { [1001] = new("一袋灵石", Amount: 6, Silver: 600) };

    readonly PracticeServer server;

    public ShopService(PracticeServer server)
    {
        this.server = server;
        On(ServerRole.Gate, MessageId.Order, Order);
        On(ServerRole.Gate, MessageId.Buy, Buy);
    }

    void Order(Visitor visitor, ByteBuffer body)
    {
        int id = body.ReadInt();
        if (!Products.TryGetValue(id, out var product))
            throw new RefusedException("没有这件商品");
        string order = $"{server.Time}-{visitor.Owner.Id}-{visitor.Owner.Orders.Count + 1}", time = server.Time.ToString();
        visitor.Owner.Orders.Add(new Order { Name = order, Product = id });
        visitor.Send(MessageId.OrderPlaced, answer =>
        {
            answer.WriteString(order);
            answer.WriteInt(id);
            answer.WriteString(product.Name);
            answer.WriteInt(product.Amount);
            answer.WriteString(time);
            answer.WriteString(Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes($"{order}|{id}|{product.Amount}|{time}"))));
        });
    }

    void Buy(Visitor visitor, ByteBuffer body)
    {
        _ = body.ReadString(); // the channel's own number, which only the channel could confirm
        string name = body.ReadString();
        if (visitor.Owner.Orders.Find(one => one.Name == name) is not { } order)
            throw new RefusedException("没有这份订单");
        if (!order.IsDelivered)
        {
            order.IsDelivered = true;
            visitor.Owner[CharacterField.Silver] += Products[order.Product].Silver;
            visitor.SendCharacter(changed: CharacterField.Silver);
        }
        visitor.Send(MessageId.Bought, answer =>
        {
            answer.WriteInt(order.Product);
            answer.WriteBool(true);
        });
    }
}
