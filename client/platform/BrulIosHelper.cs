/*
 * Answers every call without doing anything: the methods that act have empty bodies, text queries
 * return an empty string and isGuester returns true. No state is kept, so the calls need no order,
 * and setListener registers nobody.
 */
namespace Client;

/// <summary>The channel of another kind of phone. Everywhere else there is nobody behind it.</summary>
public static class BrulIosHelper
{
    public static void setListener(string gameobjectName) { }

    public static void login() { }

    public static void logout() { }

    public static void enterUserCenter() { }

    public static void showCertification() { }

    public static void showBindCertification() { }

    public static void OpenGuesterLogin(bool isOpen) { }

    public static void exitGame() { }

    public static string userId() => "";

    public static string codeId() => "";

    public static string getConfigValue(string key) => "";

    public static bool isGuester() => true;

    public static void brul_neigou(double amout, string title, string cpOrder, int serverId, string produceId, string roleId, string extParam) { }
}
