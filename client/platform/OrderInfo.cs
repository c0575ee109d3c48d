namespace Client;

/// <summary>One purchase on its way to the channel.</summary>
public sealed class OrderInfo
{
    public string? goodsID, goodsName, goodsDesc, quantifier;
    /// <summary>The game's own number of the order.</summary>
    public string? cpOrderID;
    public string? callbackUrl;
    /// <summary>Role and product, for a later delivery.</summary>
    public string? extrasParams;
    public double price, amount;
    public int count;
    public string? sign, timeStamp;
}
