namespace Client;

static partial class Util
{
    /// <summary>Takes away what only the start needed: the update panel and the host's message box.</summary>
    [LuaBound]
    public static void RemoveInitSceneUI()
    {
        World.First<UpdatePanel>()?.Object.DestroyNow();
        World.First<MessageTipPanel>()?.Object.DestroyNow();
    }
}
