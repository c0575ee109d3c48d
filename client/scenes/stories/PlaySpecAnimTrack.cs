using System.Globalization;

namespace Client;

public enum E_TrackAnimParamType { Boolean, Integer, Trigger, Floating }

/// <summary>Sets parameters on the animator of a model that may come only while the story runs.</summary>
[InContent]
public sealed class PlaySpecAnimTrack : SequenceTrack<PlaySpecAnimPA>;

public sealed class PlaySpecAnimPA : ClipAsset
{
    /// <summary>Below it the model is looked for, by its number or else by its name.</summary>
    public NodePath specParent;
    public int childIndex = -1;
    /// <summary>A name or a path.</summary>
    public string childName = "";
    public E_TrackAnimParamType animParamType = E_TrackAnimParamType.Trigger, exit_animParamType = E_TrackAnimParamType.Trigger;
    public string animParamName = "", animParam = "", exit_animParamName = "", exit_animParam = "";

    public override ClipPlay MakePlay(SequencePlayer player) => new PlaySpecAnimPB(this, specParent.In(player));
}

public sealed class PlaySpecAnimPB(PlaySpecAnimPA asset, Transform? specParent) : ClipPlay
{
    /// <summary>So long before the clip's end the exit parameter is set.</summary>
    const float ExitSeconds = 0.02f;

    readonly string[] childNameStrs = asset.childName.Split('/', StringSplitOptions.RemoveEmptyEntries);
    Animator? _animator;
    bool isEndFlag, hasWarned;

    public override void OnFrame(float time, float duration)
    {
        if (!_animator.IsAlive())
        {
            if (!specParent.IsAlive())
            {
                if (!hasWarned)
                    EngineLog.Warning("PlaySpecAnimPB-->Parameter error occurred, please check the accuracy of the necessary parameters："
                        + $"{specParent}  index:{asset.childIndex}  childName:{asset.childName}");
                hasWarned = true;
                return;
            }
            _animator = FindAnimator(specParent);
            if (_animator != null)
                SetParameter(asset.animParamType, asset.animParamName, asset.animParam);
            return;
        }
        if (isEndFlag || duration - time > ExitSeconds)
            return;
        isEndFlag = true;
        if (asset.exit_animParamName != "" && asset.exit_animParam != "")
            SetParameter(asset.exit_animParamType, asset.exit_animParamName, asset.exit_animParam);
    }

    Animator? FindAnimator(Transform parent)
    {
        if (FindModel(parent) is not { } model)
            return null;
        if (model.Object.Get<Animator>() is { } own)
            return own;
        for (int i = 0; i < model.ChildCount; i++)
        {
            if (model.Child(i).Object.Get<Animator>() is { } below)
                return below;
        }
        return null;
    }

    Transform? FindModel(Transform parent)
    {
        if (asset.childIndex >= 0 && asset.childIndex < parent.ChildCount)
            return parent.Child(asset.childIndex);
        if (childNameStrs.Length == 0)
            return asset.childName == "" ? parent : null;
        Transform? found = null;
        foreach (string name in childNameStrs)
            found = (found ?? parent).Find(name); // a missing step starts over at the parent
        return found;
    }

    void SetParameter(E_TrackAnimParamType type, string name, string value)
    {
        bool isRead = true;
        switch (type)
        {
            case E_TrackAnimParamType.Boolean:
                if (isRead = bool.TryParse(value, out bool flag))
                    _animator!.Set(name, flag);
                break;
            case E_TrackAnimParamType.Integer:
                if (isRead = int.TryParse(value, CultureInfo.InvariantCulture, out int whole))
                    _animator!.Set(name, whole);
                break;
            case E_TrackAnimParamType.Trigger:
                _animator!.Fire(name);
                break;
            case E_TrackAnimParamType.Floating:
                if (isRead = float.TryParse(value, CultureInfo.InvariantCulture, out float number))
                    _animator!.Set(name, number);
                break;
        }
        if (!isRead && value != "")
            EngineLog.Error($"PlaySpecAnimPB-->Anim Parameter Convert error , please check the parameter：{type}   value:{value}");
    }
}
