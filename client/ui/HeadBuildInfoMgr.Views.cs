using System.Diagnostics.CodeAnalysis;

namespace Client;

public sealed partial class HeadBuildInfoMgr
{
    public const float HeadOffset = 1.4f;

    readonly Dictionary<string, HeadBuildInfo> buildInfoDict = [];

    public bool TryGetHeadInfo(string uid, [NotNullWhen(true)] out HeadBuildInfo? view) => buildInfoDict.TryGetValue(uid, out view);

    public HeadBuildInfo? GetHeadInfo(string uid) => buildInfoDict.GetValueOrDefault(uid);

    public HeadBuildInfo? CreateHeadInfo(Transform? tran, BuildData buildData) => null;

    public void RemoveHeadInfo(string uid) => buildInfoDict.Remove(uid);

    public bool TryReplaceHeadInfo(string uid, BuildData buildData) => false;

    public void UpdateHeadInfo(BuildData buildData) { }

    public void ShowBuildTimeMenu(SceneObject? go, BuildData buildData) { }

    public bool TryGetDecorateHeadInfo(string uuid, Transform tran, BuildData unitData, [NotNullWhen(true)] out HeadBuildInfo? view) =>
        buildInfoDict.TryGetValue(uuid, out view);

    public void ShowAllHeadInfo() { }

    public void HideAllHeadInfo() { }
}
