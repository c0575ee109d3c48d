using System.Diagnostics.CodeAnalysis;

namespace Client;

public sealed partial class HeadUnitInfoMgr
{
    readonly Dictionary<string, HeadUnitInfo> unitInfoDict = [];

    public bool TryGetHeadInfo(string uid, [NotNullWhen(true)] out HeadUnitInfo? view) => unitInfoDict.TryGetValue(uid, out view);

    public void HideAllHeadInfo() { }
}
