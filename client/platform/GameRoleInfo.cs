namespace Client;

/// <summary>The player's role as the channel wants to know it. The scripts fill it.</summary>
[LuaBound]
public sealed class GameRoleInfo
{
    public string? serverName, serverID, gameRoleName, gameRoleID, gameRoleBalance, vipLevel, gameRoleLevel, partyName, roleCreateTime,
        gameRoleGender, gameRolePower, partyId;
    /// <summary>What kind of report it is.</summary>
    public string? dataType;
    public string? levelUpTime;

    // the channel is not told these
    public string? professionId, profession, partyRoleId, partyRoleName, friendlist;
}
