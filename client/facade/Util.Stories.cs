namespace Client;

/// <summary>What the scripts that direct a story reach in it.</summary>
static partial class Util
{
    /// <summary>Somebody or something that plays in a story.</summary>
    [LuaBound]
    public static Transform? FindStoryGoByName(int storyID, string findName) => FindInStory(storyID, "StoryGameObjects/" + findName);

    /// <summary>Over somebody's head, where a talk bubble belongs.</summary>
    [LuaBound]
    public static Transform? FindStoryGoHeadPoint(int storyID, string findName) => FindStoryGoByName(storyID, findName)?.Find("HeadPoint");

    /// <summary>The part of the interface that hangs on a thing of a story.</summary>
    [LuaBound]
    public static UIComponent? FindStoryGoUIComponent(int storyID, string uicomName) =>
        FindStoryGoByName(storyID, uicomName)?.Object.Get<WorldPanel>()?.Element;

    /// <summary>Lets something dissolve that content has prepared three levels deep, each of the same name.</summary>
    [LuaBound]
    public static void PlayStoryEffects(int storyId, string name)
    {
        if (FindStoryGoByName(storyId, name)?.Find(name)?.Find(name)?.Object.Get<dispersePixels>() is { } effect)
            effect.Enabled = !effect.Enabled;
    }

    /// <summary>The first call prepares the effect, the next one lets it run.</summary>
    [LuaBound]
    public static void PlayAndAddDissolve(SceneObject? go, LuaTable? paramTb)
    {
        using (paramTb)
        {
            if (!go.IsAlive())
                return;
            var effect = go.GetOrAdd<dispersePixels>();
            if (paramTb != null)
            {
                effect.targetObject = [paramTb["targetObj"] as SceneObject];
                effect.mainCamera = paramTb["isMainCamera"] is true ? CameraController.Instance?.camera : Stage.Current.Camera;
                effect.destroyDelay = Number(paramTb, "destroyDelay", effect.destroyDelay);
                effect.maxParticlesMultiplier = Number(paramTb, "maxParticlesMulti", effect.maxParticlesMultiplier);
                if (paramTb["maxParticles"] is double count)
                    effect.maxParticles = [(int)count];
            }
            effect.Enabled = !effect.Enabled;
        }
    }

    /// <summary>Closes the player's eyes and opens them again.</summary>
    /// <param name="fadeInFunc">Called each time they are closed; the other one each time they are open.</param>
    [LuaBound]
    public static void StartEyeBlinkEffect(string cameraTag, LuaFunction? fadeInFunc, LuaFunction? onCompleteFunc, LuaTable? dataTb)
    {
        using (dataTb)
        {
            if (World.FindTag(cameraTag) is not { } owner || owner.Get<Camera>() == null)
            {
                fadeInFunc?.Dispose();
                onCompleteFunc?.Dispose();
                return;
            }
            var effect = owner.GetOrAdd<BlinkEffect>();
            effect.DestroyEvent();
            effect.smoothness = Number(dataTb, "smothness", 0);
            effect.fadeOutDelay = Number(dataTb, "fadeOutDelay", 0);
            effect.curvature = Number(dataTb, "curvature", 1);
            effect.loopCnt = (int)Number(dataTb, "loopCnt", 1);
            if (dataTb?["outCurveTime"] is double outTime)
                effect.SetFadeOutCurveTime((float)outTime);
            if (dataTb?["inCurveTime"] is double inTime)
                effect.SetFadeInCurveTime((float)inTime);
            (effect.onFadeInCompleteFunc, effect.onFadeOutCompleteFunc) = (fadeInFunc, onCompleteFunc);
            effect.Blink(null, null, dataTb?["isReverse"] is true, Number(dataTb, "fadeOutTime", -1), Number(dataTb, "fadeInTime", -1), Number(dataTb, "localTime", 0));
        }
    }

    /// <summary>Ends what StartEyeBlinkEffect has begun.</summary>
    [LuaBound]
    public static void RemoveEyeBlinkEffect(string cameraTag) => World.FindTag(cameraTag)?.Get<BlinkEffect>()?.DestroyLater();

    static Transform? FindInStory(int storyID, string path) =>
        LuaHelper.GetSceneManager()?.StoryGroup?.Transform.Find($"{SceneManager.StoryName(storyID, storyID)}/{path}");

    static float Number(LuaTable? table, string key, float otherwise) => table?[key] is double number ? (float)number : otherwise;
}
