namespace Client;

/// <summary>Lets somebody of the scene appear in a story: a copy plays the part, the original is hidden.</summary>
[InContent]
public sealed class CloneSpecGoTrack : SequenceTrack<CloneSpecGoPA>;

public sealed class CloneSpecGoPA : ClipAsset
{
    /// <summary>The tag goes before the name.</summary>
    public string goName = "", tag = "";
    public bool isHideOwner = true;
    public NodePath specParent;

    public override ClipPlay MakePlay(SequencePlayer player) => new CloneSpecGoPB(this, specParent.In(player));
}

public sealed class CloneSpecGoPB(CloneSpecGoPA asset, Transform? specParent) : ClipPlay
{
    SceneObject? owner, _cloneGo;
    bool hasWarned;

    public override void OnFrame(float time, float duration)
    {
        if (_cloneGo != null || owner == null && !FindOwner() || !owner.IsAlive() || !specParent.IsAlive())
            return;
        owner.SetActive(!asset.isHideOwner);
        _cloneGo = owner.Copy();
        _cloneGo.SetActive(true);
        _cloneGo.Transform.SetParent(specParent);
        (_cloneGo.Transform.LocalPosition, _cloneGo.Transform.LocalRotation) = (Vector3.Zero, Quaternion.Identity);
        EngineLog.Plain($"克隆目标物体:{_cloneGo}");
    }

    bool FindOwner()
    {
        var found = asset.tag != "" ? World.FindTag(asset.tag) : asset.goName != "" ? World.Find(asset.goName) : null;
        if (found == null)
        {
            Warn($"Not find spec tag gameObject:{asset.tag}");
            return false;
        }
        if (asset.tag != "" && asset.goName != "" && found.Name != asset.goName)
        {
            Warn($"The object with the tag {asset.tag} is not {asset.goName}");
            return false;
        }
        owner = found;
        if (specParent.IsAlive())
            EngineLog.Plain($"查找目标物体:{found}");
        else
            EngineLog.Warning("The specParent is null!");
        return true;
    }

    /// <summary>It looks again in each frame, but says so once.</summary>
    void Warn(string text)
    {
        if (!hasWarned)
            EngineLog.Warning(text);
        hasWarned = true;
    }
}
