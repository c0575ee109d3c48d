namespace Tools;

/// <summary>The line of a ".paths" file: which part of a scene's ground is measured.</summary>
sealed class PathPlan
{
    public string Scene { get; set; } = "";

    /// <summary>Corners, as x and z.</summary>
    public Vector2 From { get; set; }

    public Vector2 To { get; set; }
    public float Cell { get; set; } = 1;

    /// <summary>The steepest ground that can be walked on, in degrees.</summary>
    public float Steepest { get; set; } = 40;

    /// <summary>What is connected with none of these places is closed.</summary>
    public List<Vector2> Start { get; set; } = [];

    /// <summary>Places that must be connected with one of them.</summary>
    public List<Vector2> Reach { get; set; } = [];

    public static PathPlan? Read(SourceFile file, ContentValues values)
    {
        if (SourceText.Read(file.Text, values) is not [{ Kind: "paths" } line])
        {
            values.Report(1, "expected one line: paths scene=NAME from=x,z to=x,z");
            return null;
        }
        var plan = new PathPlan();
        ContentFields.Read(typeof(PathPlan), line, values).Apply(plan, new ContentLinks(null));
        return plan;
    }
}
