namespace Client;

/// <summary>On a table of a banquet: who sits at it, and drinks now and then. Its first eight children are the seats, the host's first.</summary>
[InContent, LuaBound]
public sealed class ImmBanquestCtrl : QVBehaviour
{
    const int Seats = 8;
    const float FirstDrinkAfter = 2, DrinkEvery = 3;

    /// <summary>So many have come, those without a seat too.</summary>
    public int curJoinMember;

    readonly List<Transform> m_points = [];

    /// <summary>Whoever is still on the way when all have left is not let in.</summary>
    int party;

    /// <summary>Seats the host and his guests.</summary>
    /// <param name="memberModelIds">One is taken out for each guest; without one the scripts choose.</param>
    public void InitBanquestMember(int memberCount, Queue<int>? memberModelIds)
    {
        curJoinMember = 0;
        AddNewMember(false, 0);
        for (int i = 0; i < memberCount; i++)
            AddNewMember(false, memberModelIds?.TryDequeue(out int modelId) == true ? modelId : 0);
        if (!IsCallPending(nameof(RandomHeJiuAction)))
            CallEvery(nameof(RandomHeJiuAction), FirstDrinkAfter, DrinkEvery);
    }

    /// <summary>One more guest comes.</summary>
    /// <param name="isJoinBehaviour">He comes while the others drink already.</param>
    /// <param name="tempId">His model; 0 lets the scripts choose.</param>
    public void AddNewMember(bool isJoinBehaviour, int tempId)
    {
        FindSeats();
        if (++curJoinMember > m_points.Count)
            return;
        if (tempId == 0 && Util.CallMethod("CoatardManager.GetModelIdByTempId", null, true) is [{ } chosen, ..])
            tempId = Convert.ToInt32(chosen, System.Globalization.CultureInfo.InvariantCulture);
        LoadJoinMember(tempId, m_points[curJoinMember - 1]);
    }

    /// <summary>Everybody leaves.</summary>
    public void Clear()
    {
        party++;
        CancelCalls(nameof(RandomHeJiuAction));
        foreach (var seat in m_points)
        {
            while (seat.ChildCount > 0)
                seat.Child(0).Object.DestroyNow();
        }
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        CancelCalls(nameof(RandomHeJiuAction));
    }

    void FindSeats()
    {
        for (int i = m_points.Count; i < Math.Min(Seats, Transform.ChildCount); i++)
            m_points.Add(Transform.Child(i));
    }

    void LoadJoinMember(int modelId, Transform seat)
    {
        if (ModelRow.Find(modelId) is not { } row)
        {
            LogUtil.LogError("ImmBanquestCtrl-->模型表找不到该模型ID：" + modelId);
            return;
        }
        int invited = party;
        ModelLoad.Start(row.Name, isWanted: () => seat.IsAlive() && invited == party, arrived: guest =>
        {
            guest.Transform.SetParent(seat, keepWorld: false);
            (guest.Transform.LocalPosition, guest.Transform.LocalEuler, guest.Transform.LocalScale) = (Vector3.Zero, Vector3.Zero, Vector3.One);
            guest.Get<Animator>()?.Set(GameUtil.GetAnimParamHash("bHeJiu"), true);
        });
    }

    /// <summary>About every third of them drinks.</summary>
    [ByName]
    void RandomHeJiuAction()
    {
        foreach (var seat in m_points)
        {
            if (RandomUtil.GetRandom(0, 100) > 50 && seat.ChildCount > 0 && seat.Child(0).Object.Get<Animator>() is { } drinker
                && RandomUtil.GetRandom(0, 100) > 25)
                drinker.Fire(GameUtil.GetAnimParamHash("rHeJiu"));
        }
    }
}
