using System.Collections;

namespace Client;

// The loading bar. It belongs to the scripts' panel; the host only moves it.
sealed partial class SceneManager
{
    const int Full = 100, WaitForUnits = 90, AlmostFull = 98;
    const float AskForUnitsEvery = 0.5f;

    /// <summary>While a panel hides the scene frames cost little, and the bar takes a step in each.</summary>
    const int HurriedFrameRate = 120;

    UIProgressBar? progressBar;
    UIText? progressBarText;
    Routine? bar;
    SceneLoad? loading;
    bool bSceneResLoadEnd, isBarRunning;

    /// <summary>The bar and the text that tell how far the next scene is.</summary>
    [LuaBound]
    public void SetProgressInfo(UIProgressBar bar, UIText text)
    {
        (progressBar, progressBarText) = (bar, text);
        ShowProgress(0);
    }

    /// <summary>A scene is on its way. A single one goes in when the bar lets it, an additive one at once.</summary>
    public void ShowProgressValue(SceneLoad op, bool isAdditive, string levelName)
    {
        if (isAdditive)
        {
            op.AllowActivation = true;
            return;
        }
        (loading, isBarRunning) = (op, true);
        bar = StartRoutine(MoveBar(op, levelName));
    }

    /// <summary>
    /// One step a frame, up to 90 while the scene loads. From there on one step each half second until the scene's units are
    /// there, and on to the end whether they come or not.
    /// </summary>
    IEnumerator MoveBar(SceneLoad op, string levelName)
    {
        int displayProgress = 0;
        float updateInterval = 0;
        bool isPreSpawnFinish = false;
        (bLoadingScene, op.AllowActivation) = (true, false);
        if (progressBar != null && App.FrameRate == AppConst.GameFrameRate)
            App.FrameRate = HurriedFrameRate;
        while (displayProgress < Full)
        {
            if (op.Error != null)
            {
                StopBar();
                FailLoad(op.Error);
                yield break;
            }
            bool isReady = op.Progress >= SceneLoad.Ready;
            if (isReady && !bSceneResLoadEnd)
            {
                bSceneResLoadEnd = op.AllowActivation = true;
                PreLoadSceneData();
            }
            if (displayProgress < WaitForUnits || isPreSpawnFinish)
            {
                displayProgress++;
            }
            else if (bSceneResLoadEnd && (updateInterval -= Clock.Delta) <= 0)
            {
                isPreSpawnFinish = PreSpawnData.IsScenePreSpawnFinsih(sceneID);
                updateInterval = AskForUnitsEvery;
                displayProgress++;
            }
            if (progressBar != null)
            {
                if (displayProgress > AlmostFull && isReady && isPreSpawnFinish)
                    displayProgress = Full;
                ShowProgress(displayProgress);
            }
            yield return null;
        }
        bSceneResLoadEnd = isBarRunning = false;
        (bar, loading) = (null, null);
        LoadSceneEnd(true, levelName);
    }

    void ShowProgress(int value)
    {
        if (progressBar != null)
            progressBar.Value = value;
        if (progressBarText != null)
            progressBarText.Text = value.ToString();
    }

    void StopBar()
    {
        StopRoutine(bar);
        loading?.Cancel();
        (bar, loading, bSceneResLoadEnd, isBarRunning) = (null, null, false, false);
    }
}
