namespace Engine;

/// <summary>
/// Reads a <c>.shader</c> file: the shader's full name, the program that draws it, and the properties its materials have.
/// <code>
/// shader Model/Diffuse program=surface queue=2000 blending=none
///   number _Grey 0
///   colour _Color #ffffff
///   vector _Wind 1,0,0,0
///   texture _ShiHua_Tex
/// </code>
/// Every shader has _Color and _MainTex.
/// </summary>
public static class ShaderText
{
    /// <summary>Nothing when the text names no shader; mistakes are added to the list.</summary>
    public static Shader? Read(string text, string file, List<SourceMistake> mistakes)
    {
        var values = new SourceValues(file, mistakes);
        var roots = SourceText.Read(text, values);
        if (roots.Count != 1 || roots[0].Kind != "shader" || roots[0].Plain.Count != 1)
        {
            values.Report(1, "a shader file has one line \"shader NAME program=…\", and its properties below");
            return null;
        }
        var node = roots[0];
        var program = node.Take("program") is { } word ? values.Choice<ShaderProgram>(word) : ShaderProgram.Surface;
        var blending = node.Take("blending") is { } choice ? values.Choice<Blending>(choice) : Blending.None;
        int usual = blending == Blending.None ? Shader.SolidQueue : Shader.ClearQueue;
        int queue = node.Take("queue") is { } number ? values.Whole(number) : usual;
        values.ReportRest(node);
        var shader = new Shader(node.Plain[0].Value, program, queue) { Blending = blending };
        foreach (var property in node.Children)
        {
            if (PropertyText.Read(property, values) is not { } value)
                continue;
            if (value.Kind == PropertyKind.Texture && property.Plain.Count > 1)
                values.Report(property.Line, "the picture of a texture is named by the materials");
            shader.Defaults.Set(value);
        }
        return shader;
    }
}
