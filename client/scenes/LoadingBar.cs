using System.Collections;

namespace Client;

/// <summary>
/// Tells how far a full change of scenes has come, and lets the new scene in on the way. The bar itself belongs to the scripts'
/// panel, if they show one.
/// </summary>
sealed class LoadingBar(SceneManager scenes)
{
    const int Full = 100, WaitForUnits = 90, AlmostFull = 98;
    const float AskForUnitsEvery = 0.5f;

    /// <summary>While a panel hides the scene frames cost little, and the bar takes a step in each.</summary>
    const int HurriedFrameRate = 120;

    UIProgressBar? progressBar;
    UIText? progressBarText;
    Routine? steps;
    SceneLoad? loading;
    bool bSceneResLoadEnd;

    public bool IsRunning { get; private set; }

    public void Show(UIProgressBar bar, UIText text)
    {
        (progressBar, progressBarText) = (bar, text);
        Show(0);
    }

    public void Run(SceneLoad op, string levelName)
    {
        (loading, IsRunning) = (op, true);
        steps = scenes.StartRoutine(Move(op, levelName));
    }

    /// <summary>The scene that it waits for does not come any more.</summary>
    public void Stop()
    {
        scenes.StopRoutine(steps);
        loading?.Cancel();
        (steps, loading, bSceneResLoadEnd, IsRunning) = (null, null, false, false);
    }

    /// <summary>The panel closes.</summary>
    public void Close()
    {
        (progressBar, progressBarText) = (null, null);
        if (App.FrameRate == HurriedFrameRate)
            App.FrameRate = AppConst.GameFrameRate;
    }

    /// <summary>
    /// One step a frame, up to 90 while the scene loads. From there on one step each half second until the scene's units are
    /// there, and on to the end whether they come or not.
    /// </summary>
    IEnumerator Move(SceneLoad op, string levelName)
    {
        int displayProgress = 0;
        float updateInterval = 0;
        bool isPreSpawnFinish = false;
        op.AllowActivation = false;
        if (progressBar != null && App.FrameRate == AppConst.GameFrameRate)
            App.FrameRate = HurriedFrameRate;
        while (displayProgress < Full)
        {
            if (op.Error != null)
            {
                Stop();
                scenes.FailLoad(op.Error);
                yield break;
            }
            bool isReady = op.Progress >= SceneLoad.Ready;
            if (isReady && !bSceneResLoadEnd)
            {
                bSceneResLoadEnd = op.AllowActivation = true;
                scenes.PreLoadSceneData();
            }
            if (displayProgress < WaitForUnits || isPreSpawnFinish)
            {
                displayProgress++;
            }
            else if (bSceneResLoadEnd && (updateInterval -= Clock.Delta) <= 0)
            {
                isPreSpawnFinish = PreSpawnData.IsScenePreSpawnFinsih(scenes.sceneID);
                updateInterval = AskForUnitsEvery;
                displayProgress++;
            }
            if (progressBar != null)
            {
                if (displayProgress > AlmostFull && isReady && isPreSpawnFinish)
                    displayProgress = Full;
                Show(displayProgress);
            }
            yield return null;
        }
        bSceneResLoadEnd = IsRunning = false;
        (steps, loading) = (null, null);
        scenes.LoadSceneEnd(true, levelName);
    }

    void Show(int value)
    {
        if (progressBar != null)
            progressBar.Value = value;
        if (progressBarText != null)
            progressBarText.Text = value.ToString();
    }
}
