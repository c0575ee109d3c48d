namespace Client;

/// <summary>Shows its children after a while and for a while, once or for ever.</summary>
[InContent]
public sealed class Delay : Component
{
    public bool isLoop;
    public float delayTime = 1, lifeTime = 1;

    protected override void OnEnabled()
    {
        CallLater(nameof(DelayFunc), delayTime);
        ShowChildren(false);
    }

    [ByName]
    void DelayFunc()
    {
        ShowChildren(true);
        CallLater(nameof(LifeTime), lifeTime);
    }

    [ByName]
    void LifeTime()
    {
        ShowChildren(false);
        if (!isLoop)
            return;
        // what stands beside it begins anew as well
        var all = (Transform.Parent ?? Transform).Object;
        all.SetActive(false);
        all.SetActive(true);
    }

    void ShowChildren(bool shown)
    {
        for (int i = 0; i < Transform.ChildCount; i++)
            Transform.Child(i).Object.SetActive(shown);
    }
}

/// <summary>Hides its object after a while.</summary>
[InContent]
public sealed class DelayDestroy : Component
{
    public float destroyTime;

    protected override void OnFirstFrame() => CallLater(nameof(Hide), destroyTime);

    [ByName]
    void Hide() => Object.SetActive(false);
}

/// <summary>Lets an effect out of a pool wait before it shows.</summary>
[InContent]
public sealed class DelayFx : Component
{
    public float delayTime = 2;

    [ByName]
    void OnSpawned()
    {
        Object.SetActive(false);
        CallLater(nameof(Show), delayTime);
    }

    [ByName]
    void Show() => Object.SetActive(true);
}

/// <summary>Takes its object away some time after it was made.</summary>
[InContent(Name = "Destroy")]
public sealed class DestroyAfter : Component
{
    public float lifetime = 2;

    protected override void OnFirstFrame() => Object.DestroyLater(lifetime);
}

/// <summary>Takes its object away some time after it was switched on.</summary>
[InContent]
public sealed class selfDestroy : Component
{
    public float delayInSecond = 1;

    protected override void OnEnabled() => Object.DestroyLater(delayInSecond);
}
