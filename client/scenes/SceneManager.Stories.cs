namespace Client;

// A story is a scene object with a sequence. While it plays, its own camera shows the picture, the rig rests, and people and
// the views over their heads are out of sight.
sealed partial class SceneManager
{
    const string StoryFolder = "BuildABs/Story/";

    SceneObject? m_storyGroup;
    int m_curStoryID;
    /// <summary>Another number after each start and end, so that a story that comes too late is noticed.</summary>
    int storyNumber;
    /// <summary>A story that was begun on the way to a scene. It would go with the one before, so it waits.</summary>
    Action? storyOfNextScene;

    /// <summary>Holds the scene's story objects.</summary>
    public SceneObject? StoryGroup => m_storyGroup.OrNull();

    /// <summary>Loads a story by its number, "story_04" for 4, and plays it.</summary>
    [LuaBound]
    public void StartNewbieStory(int storyId, bool isPlay)
    {
        int number = ++storyNumber;
        isInStory = true;
        m_curStoryID = storyId;
        if (isSceneComing)
            storyOfNextScene = () => FindAndPlayStory(storyId, isPlay, number);
        else
            FindAndPlayStory(storyId, isPlay, number);
    }

    /// <summary>The scene stands, with the stories that it brings.</summary>
    void BeginStories()
    {
        m_storyGroup = World.Find("StoryGroup");
        var story = storyOfNextScene;
        storyOfNextScene = null;
        story?.Invoke();
    }

    void FindAndPlayStory(int storyId, bool isPlay, int number)
    {
        if (number != storyNumber)
            return;
        m_storyGroup = m_storyGroup.OrNull() ?? World.Find("StoryGroup") ?? new SceneObject("StoryGroup");
        string name = StoryName(storyId, storyId);
        if (Util.FindChild(m_storyGroup.Transform, name, true)?.Object is { } story)
        {
            OpenStory(story, storyId, isPlay);
            return;
        }
        ModelLoad.Start(StoryFolder + name, name, () => number == storyNumber && m_storyGroup.IsAlive(), story =>
        {
            story.Name = name;
            story.Transform.SetParent(m_storyGroup!.Transform, keepWorld: false);
            Util.ResetTransform(story.Transform, isPos: true, isRot: true, isScale: true, isLocal: true);
            OpenStory(story, storyId, isPlay);
        }, missing: () =>
        {
            if (number != storyNumber)
                return;
            EngineLog.Error("SceneManager.OnNewbieStoryTriggerActive-->The story to load could not be found:" + storyId);
            GiveUpStory();
        });
    }

    /// <summary>The school makes room only now: while the story was on its way, it would have stood there without houses.</summary>
    void OpenStory(SceneObject story, int storyId, bool isPlay)
    {
        MsgEvent.Broadcast(Event_Name.StartNewbieStory, storyId);
        Util.SetSceneHeadInfoActive(false);
        StartPlayNewbieStory(story, storyId, isPlay);
    }

    /// <summary>Ends a story before its time.</summary>
    [LuaBound]
    public void EndNewbieStory(int storyId)
    {
        storyNumber++;
        TakeAwayStory(storyId);
        Util.SetSceneHeadInfoActive(true);
        IgnoreStoryNotNeed(false);
        isInStory = false;
        MsgEvent.Broadcast(Event_Name.EndNewbieStory, storyId);
        Util.CallMethod("Game.EndNewbieStory", storyId);

        isEnterGame |= storyId is 2 or 4 or 9 or 10;
        if (storyId is 9 or 10)
            return; // the scripts go on with another story, or elsewhere
        PlayerAIMgr.StartSceneAllAI(false);
        if (storyId is not (2 or 4))
            return;
        ResManager.StartCheckUnusedBundle();
        if (storyId == 2)
            StoryGroup?.Transform.Find(StoryName(4, 4))?.Object.DestroyNow();
        Util.SetQualityLevel(Util.GetQualityLevel());
    }

    void StartPlayNewbieStory(SceneObject story, int storyId, bool isPlay)
    {
        if (story.Get<SequenceDirectorCtrl>() is not { } director)
        {
            EngineLog.Error($"The story \"{story.Name}\" has no {nameof(SequenceDirectorCtrl)} and cannot be played");
            GiveUpStory();
            return;
        }
        // what an earlier start has subscribed would end the story twice
        director.Reset();
        director.id = storyId;
        isInStory = true;
        story.SetActive(true);
        IgnoreStoryNotNeed(true);
        director.PlaybackFinished += ended => EndNewbieStory(ended.id);
        director.Playbacking += static (time, _) => Util.CallMethod("Game.UpdateStoryTime", time);
        Util.CallMethod("NewbieStoryCtrl.SetMaxStoryTime", director.Duration);
        if (isPlay)
            director.Play();
    }

    void IgnoreStoryNotNeed(bool isIgnore)
    {
        if (!isIgnore)
        {
            CameraController.Instance?.Enable();
            HeadUnitInfoMgr.Instance.ShowAllHeadInfo();
            HeadBuildInfoMgr.Instance.ShowAllHeadInfo();
            return;
        }
        CameraController.Instance?.Disable();
        HeadUnitInfoMgr.Instance.HideAllHeadInfo();
        HeadBuildInfoMgr.Instance.HideAllHeadInfo();
        if (m_curStoryID is 9 or 2)
            SetDaMenMingZi(false, true);
    }

    void TakeAwayStory(int storyId)
    {
        if (FindStory(storyId) is not { } story)
            return;
        if (story.Get<SequenceDirectorCtrl>() is { } director)
        {
            director.Reset();
            director.Stop();
        }
        story.DestroyNow();
    }

    /// <summary>
    /// Ends a story that will never end by itself: its scene goes, or it could not be loaded. What it had hidden is back, and
    /// the scripts hear nothing.
    /// </summary>
    void AbandonStory()
    {
        storyNumber++;
        if (!isInStory)
            return;
        isInStory = false;
        // the scripts may have left another one playing
        foreach (int storyId in (int[])[m_curStoryID, .. StartedStories()])
            TakeAwayStory(storyId);
        Util.SetSceneHeadInfoActive(true);
        IgnoreStoryNotNeed(false);
        ObjectMgr.OnEndNewbieStory(m_curStoryID);
        SpawnerMgr.OnEndNewbieStory(m_curStoryID);
        foreach (var npc in SpawnerMgr.NpcCtrlsDict.Values.Where(npc => npc.IsAlive()))
            npc.OnEndNewbieStory(m_curStoryID);
    }

    void GiveUpStory()
    {
        AbandonStory();
        PlayerAIMgr.StartSceneAllAI(false);
    }

    /// <summary>By its name, else by the id that its director had at its start.</summary>
    SceneObject? FindStory(int storyId) => StoryGroup?.Transform.Find(StoryName(storyId, storyId))?.Object ?? GetStoryGoById(storyId);

    IEnumerable<int> StartedStories() =>
        StoryGroup?.AllBelow<SequenceDirectorCtrl>(inactive: true).Select(director => director.id).Where(id => id >= 0) ?? [];

    SceneObject? GetStoryGoById(int storyId)
    {
        for (int i = 0; i < StoryGroup?.Transform.ChildCount; i++)
        {
            var story = StoryGroup.Transform.Child(i).Object;
            if (story.Get<SequenceDirectorCtrl>()?.id == storyId)
                return story;
        }
        return null;
    }

    /// <param name="prefixOf">Whose id decides whether a 0 goes before the number.</param>
    internal static string StoryName(int prefixOf, int storyId) => (prefixOf < 10 ? "story_0" : "story_") + storyId;
}
