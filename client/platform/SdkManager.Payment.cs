using System.Globalization;
using System.Xml;
using System.Xml.Linq;

namespace Client;

// The purchase under way. Only a success that the channel has reported asks the game's server for the goods.
public sealed partial class SdkManager
{
    const string Saved = "PayTranInfo", Failed = "1";
    const int Unknown = -10;

    static readonly string[] PaymentFields = ["partnerid", "prepayid", "noncestr", "timestamp", "sign", "package"];

    string m_curProductId = "", m_curProductName = "", m_transcationId = "";

    /// <summary>The game's own number of the order under way.</summary>
    [LuaBound] public string cpOrderId = "";

    /// <summary>Begins a purchase. The answer goes to the scripts.</summary>
    /// <param name="cpOrderId">The game's own number of the order.</param>
    /// <param name="sign">The server's signature of the order.</param>
    [LuaBound]
    public void PayAndroid(int productId, int amount, string productName, string productDesc, string cpOrderId, string timeStamp, string sign)
    {
        Begin(productId, productName);
        Save();
        m_sdkListener?.Pay(m_curProductId, productName, amount, cpOrderId, timeStamp, sign, 1, productDesc);
    }

    /// <summary>Begins a purchase. The answer goes to the scripts.</summary>
    [LuaBound]
    public void PayIOS(int productId, int amount, string productName, string productDesc, string cpOrderId, string timeStamp, string sign)
    {
        Util.Log("准备向苹果发送购买-------" + productId);
        Begin(productId, productName);
        m_sdkListener?.Pay(m_curProductId, productName, amount, cpOrderId, timeStamp, sign, 1, productDesc);
    }

    /// <summary>The channel's answer to a payment: 0 when it is paid.</summary>
    /// <param name="result">"0" for a success, "1" for a failure; anything that is no number is as unknown as "-10".</param>
    [LuaBound]
    public void OnRecvPayResult(string result)
    {
        int code = int.TryParse(result, NumberStyles.Integer, CultureInfo.InvariantCulture, out int number) ? number : Unknown;
        if (code != 0)
        {
            Util.CallMethod("Game.OnPayResult", code);
            return;
        }
        string transaction = m_transcationId;
        m_transcationId = "";
        _ = int.TryParse(m_curProductId, NumberStyles.Integer, CultureInfo.InvariantCulture, out int product);
        Save();
        Util.Log($"向服务器发送充值参数--->>{product}  {transaction}  {UserID}  cpOrderId:{cpOrderId}");
        Util.CallMethod("Game.ReqQuickBuyRMBGoods", transaction, cpOrderId, UserID, product, "quick");
    }

    /// <summary>Takes up the purchase of a saved text, "product,name".</summary>
    [LuaBound]
    public void CheckReplcaceOrder(string str)
    {
        if (str.Split(',') is [var product, var name, ..])
            (m_curProductId, m_curProductName) = (product, name);
    }

    /// <summary>Asks again for goods that were paid and never came.</summary>
    /// <param name="extraParams">"role,product", as the order was sent.</param>
    [LuaBound]
    public void StartSendReplcaceOrder(string tranId, string gameOrder, string extraParams)
    {
        if (extraParams.Split(',') is not [_, var product, ..])
        {
            EngineLog.Error($"The order {gameOrder} cannot be delivered again: \"{extraParams}\" names no product");
            return;
        }
        (m_curProductId, m_transcationId, cpOrderId) = (product.Trim(), tranId, gameOrder);
        Util.Log($"SDKMgr---> 开始发送漏单请求----{tranId}  m_curProductId:{m_curProductId}  cpOrderId:{gameOrder}");
        OnRecvPayResult("0");
    }

    /// <summary>The server has answered; the purchase is over.</summary>
    [LuaBound]
    public void NotifyBuyProductResult(bool isSuccess)
    {
        Util.Log("NotifyBuyProductResult--发放仙晶后，告诉ios充值结果-" + isSuccess);
        m_curProductId = m_transcationId = m_curProductName = "";
    }

    [ByName]
    public void PayProductId(string productId)
    {
        m_curProductId = productId.Trim();
        Util.Log("SDKMgr---> 收到交易商品ID----" + m_curProductId);
    }

    public void PayTransactionId(string transcationId)
    {
        Util.Log("SDKMgr---> 收到交易单号----" + transcationId);
        m_transcationId = transcationId;
    }

    public void CancelPay()
    {
        Util.Log("用户主动取消购买商品");
        m_curProductId = m_transcationId = m_curProductName = "";
        Util.CallMethod("Game.OnCancelBuyProduct");
    }

    /// <summary>Hands an order that the game's server has placed to the phone's side. One that cannot be read is a failed payment.</summary>
    public void OnRecvPlaceOrderResult(string xmlStr)
    {
        if (ReadOrder(xmlStr) is not { } order || order.Element("out_trade_no") is not { } number
            || PaymentFields.Select(name => order.Element(name)?.Value).ToArray() is var values && values.Contains(null))
        {
            EngineLog.Error("The order that the server has placed cannot be read, so nothing is paid");
            OnRecvPayResult(Failed);
            return;
        }
        m_transcationId = number.Value;
        DeviceInfoManager.GetCurActivity().Call("WeChaPay", values);
    }

    static XElement? ReadOrder(string text)
    {
        try
        {
            // definitions in such a text could make the reader fetch files or fill the memory
            using var reader = XmlReader.Create(new StringReader(text), new XmlReaderSettings { DtdProcessing = DtdProcessing.Prohibit, XmlResolver = null });
            return XElement.Load(reader);
        }
        catch (XmlException)
        {
            return null;
        }
    }

    void Begin(int productId, string productName) =>
        (m_curProductId, m_curProductName) = (productId.ToString(CultureInfo.InvariantCulture), productName);

    void Save() => Util.SetString(Saved, $"{m_curProductId},{m_curProductName}");
}
