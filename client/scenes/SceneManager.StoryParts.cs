namespace Client;

// What scripts do with a story while it plays.
sealed partial class SceneManager
{
    /// <summary>Another sequence on the same object, which ends under the new id.</summary>
    [LuaBound]
    public void SwitchStoryDirector(int storyId, int switchId)
    {
        if (StoryGroup?.Transform.Find(StoryName(storyId, storyId))?.Object is not { } story || story.Get<SequenceDirectorCtrl>() is not { } director)
            return;
        director.Stop();
        director.Reset();
        director.SetSequenceByGroup(StoryName(storyId, switchId));
        Util.CallMethod("NewbieStoryCtrl.SwitchStoryCom", switchId);
        StartPlayNewbieStory(story, switchId, true);
    }

    /// <summary>Takes the story away and leaves everything else as it is for the next one, which the scripts start.</summary>
    [LuaBound]
    public void ExcuteNextStory(int prevStoryID, int nextStroyID)
    {
        if (FindStory(prevStoryID) is not { } story)
            return;
        story.Get<SequenceDirectorCtrl>()?.Stop();
        story.SetActive(false);
        story.DestroyNow();
    }

    [LuaBound]
    public void PauseNewbieStory(int storyId) => FindStory(storyId)?.Get<SequenceDirectorCtrl>()?.Pause();

    /// <summary>Goes on with a story that was paused, or starts it.</summary>
    [LuaBound]
    public void ContinueNewbieStory(int storyId)
    {
        if (FindStory(storyId) is not { } story || story.Get<SequenceDirectorCtrl>() is not { } director)
            return;
        story.SetActive(true);
        if (director.isPause)
            director.Resume();
        else
            director.Play();
    }

    /// <summary>Lets somebody take part. Of a path, the parts that are missing are passed over.</summary>
    [LuaBound]
    public void SetGoToStoryParent(int storyId, SceneObject? go, string findParentPath)
    {
        var story = StoryGroup == null ? null : Util.FindChild(StoryGroup.Transform, StoryName(storyId, storyId), true)?.Object ?? GetStoryGoById(storyId);
        if (!go.IsAlive() || story == null)
            return;
        Transform? parent = null;
        foreach (string name in findParentPath.Split('/', StringSplitOptions.RemoveEmptyEntries))
            parent = Util.FindChild(parent ?? story.Transform, name, true);
        if (parent != null)
            go.Transform.SetParent(parent);
    }

    /// <summary>The school's name over the gate.</summary>
    [LuaBound]
    public void SetDaMenMingZi(bool play, bool isActive)
    {
        if (World.First<SolidSchoolNamePanel>() is not { } panel)
            return;
        if (isActive)
        {
            panel.SetSchoolName(Util.CallMethod("Game.GetSchoolName")?[0]?.ToString() ?? "", play);
            panel.SetSchoolBoundary(Convert.ToInt32(Util.CallMethod("Game.GetSchoolBounaryLevel")?[0] ?? 0));
        }
        panel.SetActive(isActive);
    }
}
