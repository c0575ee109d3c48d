using System.Text;

namespace Tests.Trees;

/// <summary>Trees written in tests.</summary>
static class TreeFile
{
    public static BehaviourTree Read(string text, string name = "ai_Test")
    {
        var file = new AssetFile($"{name}.tree", name, Encoding.UTF8.GetBytes(text));
        var tree = (BehaviourTree?)BehaviourTree.Read(file)();
        Assert.Empty(file.Mistakes);
        tree!.Name = name;
        return tree;
    }

    public static string[] MistakesOf(string text)
    {
        var file = new AssetFile("ai_Test.tree", "ai_Test", Encoding.UTF8.GetBytes(text));
        Assert.Null(BehaviourTree.Read(file)());
        return [.. file.Mistakes.Select(mistake => $"{mistake.Line}: {mistake.Text}")];
    }

    public static TreeOwner Start(this BehaviourTree tree, SceneObject? unit = null)
    {
        var owner = (unit ?? new SceneObject("unit")).GetOrAdd<TreeOwner>();
        owner.Tree = tree;
        owner.StartTree();
        return owner;
    }
}
