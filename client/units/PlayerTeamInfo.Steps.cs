namespace Client;

// How far a team has come. Scripts may change each flag; everybody else takes one of these steps, which sets what stands here and
// leaves the rest as it is:
//
//              isStartOff  isReqCreateReality  isReality  isReqSettlement  sceneId   time to gather
//  Gather      no                                                                    as told
//  Leave       yes                                                         its goal  none
//  Ask                     as told
//  Confirm                                     yes
//  Settle                                                 as told
//  ComeHome    no          no                             no               -1        none
//
// Most teams are over when they come home. A squad's stays for its next way out, and the server goes on knowing it. Recall sets isRecall
// until then; isFirstTran belongs to the goal; isStartCollect, which only scripts set, ends at home.
public sealed partial class PlayerTeamInfo
{
    /// <summary>It waits for others to join.</summary>
    /// <param name="since">Server time. Without one nobody is told how long it still takes.</param>
    internal void Gather(float seconds, int since = 0) => (isStartOff, durationTime, startGatherTime) = (false, seconds, since);

    /// <summary>Nobody joins any more.</summary>
    internal void Leave() => (isStartOff, isRecall, durationTime, startGatherTime) = (true, false, 0, 0);

    /// <param name="isFirst">Its first adventure, which takes another time.</param>
    internal void Leave(int goal, bool isFirst)
    {
        Leave();
        (sceneId, isFirstTran) = (goal, isFirst);
    }

    /// <summary>The server is asked for it, or has to be asked again.</summary>
    internal void Ask(bool isAsked) => isReqCreateReality = isAsked;

    /// <summary>The server knows it.</summary>
    internal void Confirm() => isReality = true;

    /// <summary>The server is asked how the adventure went, or has said so.</summary>
    internal void Settle(bool isAsked) => isReqSettlement = isAsked;

    /// <summary>The player has called it back.</summary>
    internal void Recall() => isRecall = true;

    /// <summary>Its members are in the school again.</summary>
    internal void ComeHome()
    {
        isStartOff = isStartCollect = isReqCreateReality = isReqSettlement = false;
        (sceneId, durationTime, startGatherTime) = (-1, 0, 0);
    }
}
