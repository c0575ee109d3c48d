namespace Client;

/// <summary>
/// Turns the channel's messages into records. Each message has an entry point, which the phone's side calls by name, and an
/// operation of the same name for what follows. What cannot be read becomes an empty record.
/// </summary>
public abstract class QVSdkListener : Component
{
    public virtual void onInitSuccess() { }

    public virtual void onInitFailed(ErrorMsg message) { }

    public virtual void onLoginSuccess(UserInfo userInfo) { }

    public virtual void onSwitchAccountSuccess(UserInfo userInfo) { }

    public virtual void onLoginFailed(ErrorMsg errMsg) { }

    public virtual void onLogoutSuccess() { }

    public virtual void onOpenQuestionSuccess() { }

    public virtual void onActivityResume() { }

    public virtual void onOpenQuestionError(ErrorMsg errMsg) { }

    public virtual void onPaySuccess(PayResult payResult) { }

    public virtual void onPayFailed(PayResult payResult) { }

    public virtual void onPayCancel(PayResult payResult) { }

    public virtual void onPayUnknown(PayResult payResult) { }

    public virtual void onExitSuccess() { }

    public virtual void onQueryAddictionResult(RealNameResult realNameResult) { }

    public virtual void onRealNameAuthResult(RealNameResult realNameResult) { }

    [ByName]
    public void onInitSuccess(string msg) => onInitSuccess();

    [ByName]
    public void onInitFailed(string msg) => onInitFailed(ErrorIn(msg));

    [ByName]
    public void onLoginSuccess(string msg) => onLoginSuccess(UserIn(msg));

    [ByName]
    public void onSwitchAccountSuccess(string msg) => onSwitchAccountSuccess(UserIn(msg));

    [ByName]
    public void onLoginFailed(string msg) => onLoginFailed(ErrorIn(msg));

    [ByName]
    public void onLogoutSuccess(string msg) => onLogoutSuccess();

    [ByName]
    public void onOpenQuestionSuccess(string msg) => onOpenQuestionSuccess();

    [ByName]
    public void onActivityResume(string msg) => onActivityResume();

    /// <summary>The message is the reason itself.</summary>
    [ByName]
    public void onOpenQuestionError(string msg) => onOpenQuestionError(new ErrorMsg { errMsg = msg });

    [ByName]
    public void onPaySuccess(string msg) => onPaySuccess(ResultIn(msg));

    [ByName]
    public void onPayFailed(string msg) => onPayFailed(ResultIn(msg));

    [ByName]
    public void onPayCancel(string msg) => onPayCancel(ResultIn(msg));

    [ByName]
    public void onPayUnknown(string msg) => onPayUnknown(ResultIn(msg));

    [ByName]
    public void onExitSuccess(string msg) => onExitSuccess();

    [ByName]
    public void onQueryAddictionResult(string msg) => onQueryAddictionResult(AgeIn(msg));

    [ByName]
    public void onRealNameAuthResult(string msg) => onRealNameAuthResult(AgeIn(msg));

    static ErrorMsg ErrorIn(string msg) => new Payload(msg) is { IsObject: true } payload ? new ErrorMsg { errMsg = payload["msg"] } : new ErrorMsg();

    static UserInfo UserIn(string msg)
    {
        var payload = new Payload(msg);
        return new UserInfo
        {
            uid = payload["userId"], token = payload["userToken"], userName = payload["userName"], errMsg = payload.IsObject ? payload["msg"] : null,
        };
    }

    static PayResult ResultIn(string msg)
    {
        var payload = new Payload(msg);
        return new PayResult { cpOrderId = payload["cpOrderId"], orderId = payload["orderId"], extraParam = payload["extraParam"] };
    }

    static RealNameResult AgeIn(string msg)
    {
        var (payload, result) = (new Payload(msg), new RealNameResult());
        (result.code, result.age) = (payload.Whole("adult", result.code), payload.Whole("age", result.age));
        return result;
    }
}

public class ErrorMsg
{
    public string? errMsg;
}

/// <summary>Somebody whom the channel has let in.</summary>
public sealed class UserInfo : ErrorMsg
{
    public string? uid, userName;
    /// <summary>A secret: it has no place in a log.</summary>
    public string? token;
}

public sealed class PayResult
{
    /// <summary>The channel's number of the order.</summary>
    public string? orderId;
    /// <summary>The game's own.</summary>
    public string? cpOrderId;
    public string? extraParam;
}

public sealed class RealNameResult
{
    public int code = -1;
    public int age;
}
