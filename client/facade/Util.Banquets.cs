namespace Client;

/// <summary>Banquets.</summary>
static partial class Util
{
    /// <summary>In the player's own school.</summary>
    /// <param name="memberTb">The models of the guests.</param>
    [LuaBound]
    public static void StartOrEndImmBanquest(bool isStart, int memberCnt, LuaTable? memberTb)
    {
        using (memberTb)
        {
            if (isStart)
                ActivityMgr.Instance.StartImmBanquest(memberCnt, ModelsOf(memberTb));
            else
                ActivityMgr.Instance.EndImmBanquest();
        }
    }

    /// <summary>A guest arrives at the banquet.</summary>
    [LuaBound]
    public static void NotifyNewBanquestMember(uint charOid, int tempId) => ActivityMgr.Instance.AddNewBanquestMember(charOid, tempId);

    static Queue<int>? ModelsOf(LuaTable? members) => members?.Length > 0
        ? new Queue<int>(Enumerable.Range(1, members.Length).Select(members.Get<int>))
        : null;
}
