using System.Reflection;
using Silk.NET.OpenGL;

namespace Engine.Windowed;

/// <summary>The variants of the programs for models, each compiled when it is first needed.</summary>
sealed class GlPrograms(GL gl, bool isSoftware)
{
    /// <summary>Units of the textures that models use.</summary>
    public const int Main = 0, Joints = 1, Shadows = 2, Stone = 3, Terrain = 4;

    /// <summary>Where textures are made and filled: on another unit they would take the place of one that is being drawn with.</summary>
    public const TextureUnit Work = TextureUnit.Texture9;

    const int FeatureSets = 32, Influences = 5;

    readonly GlProgram?[] surfaces = new GlProgram?[FeatureSets * Influences], flats = new GlProgram?[FeatureSets * Influences],
        unlits = new GlProgram?[FeatureSets * Influences];
    readonly int[] pictures = new int[FeatureSets * Influences];
    GlProgram? current;

    /// <summary>After another program has been used.</summary>
    public void Forget() => current = null;

    /// <summary>Lit by the sun. Light and view are set once in each picture, at a program's first use.</summary>
    public GlProgram Surface(Features features, int influences, ScenePicture picture)
    {
        var program = Use(surfaces, "surface", features, influences);
        ref int last = ref pictures[Number(features, influences)];
        if (last != picture.Number)
        {
            last = picture.Number;
            SetLight(program, features, picture);
        }
        return program;
    }

    /// <summary>In one colour.</summary>
    public GlProgram Flat(Features features, int influences) => Use(flats, "flat", features, influences);

    /// <summary>With its own colours, whatever the light.</summary>
    public GlProgram Unlit(Features features, int influences) => Use(unlits, "unlit", features, influences);

    static int Number(Features features, int influences) =>
        (int)features * Influences + ((features & Features.Skinned) == 0 ? 0 : influences);

    static void SetLight(GlProgram program, Features features, ScenePicture picture)
    {
        var light = picture.Light;
        program.Set("uView", picture.View);
        program.Set("uEye", picture.Eye);
        program.Set("uTime", picture.Time);
        program.Set("uToSun", light.ToSun);
        program.Set("uSunColour", light.Sun);
        program.Set("uSkyLight", light.Sky);
        program.Set("uGroundLight", light.Ground);
        program.Set("uFogColour", light.Fog);
        program.Set("uFog", light.FogRange);
        if ((features & Features.Shadows) == 0)
            return;
        // the sun's picture as places in its texture
        program.Set("uSunView", picture.SunView!.Value * new Matrix4x4(0.5f, 0, 0, 0, 0, 0.5f, 0, 0, 0, 0, 1, 0, 0.5f, 0.5f, 0, 1));
        program.Set("uShadowSoftness", picture.ShadowSoftness);
    }

    GlProgram Use(GlProgram?[] variants, string name, Features features, int influences)
    {
        var program = variants[Number(features, influences)] ??= Make(name, features, influences);
        if (program != current)
            program.Use();
        return current = program;
    }

    GlProgram Make(string name, Features features, int influences)
    {
        List<string> switches = [$"JOINT_LINE {ScenePicture.JointLine}"];
        if ((features & Features.Skinned) != 0)
            switches.AddRange(["SKINNED", "ROUND", $"INFLUENCES {influences}"]);
        foreach (var feature in new[] { Features.Holes, Features.Effects, Features.Shadows, Features.Terrain })
        {
            if ((features & feature) != 0)
                switches.Add(feature.ToString().ToUpperInvariant());
        }
        if (!isSoftware)
            switches.Add("SOFT");
        var program = new GlProgram(gl, name + ".vert", name + ".frag", [.. switches]);
        program.Use();
        program.Set("uTexture", Main);
        program.Set("uJoints", Joints);
        program.Set("uShadows", Shadows);
        program.Set("uStone", Stone);
        for (int i = 0; i < 4; i++)
            program.Set($"uGround[{i}]", Terrain + i);
        current = program;
        return program;
    }
}

/// <summary>
/// A vertex and a fragment shader from the engine's own files. A line <c>#include "file"</c> is replaced by that file, and
/// words such as SHADOWS switch parts of them on.
/// </summary>
sealed class GlProgram
{
    readonly GL gl;
    readonly uint program;
    readonly Dictionary<string, int> locations = [];

    public GlProgram(GL gl, string vertexFile, string fragmentFile, params ReadOnlySpan<string> switches)
    {
        this.gl = gl;
        string head = "#version 330 core\n";
        foreach (string word in switches)
            head += $"#define {word}\n";
        program = gl.CreateProgram();
        uint vertex = Compile(ShaderType.VertexShader, vertexFile, head), fragment = Compile(ShaderType.FragmentShader, fragmentFile, head);
        gl.AttachShader(program, vertex);
        gl.AttachShader(program, fragment);
        gl.LinkProgram(program);
        if (gl.GetProgram(program, ProgramPropertyARB.LinkStatus) == 0)
            throw new InvalidOperationException($"{vertexFile} + {fragmentFile}: {gl.GetProgramInfoLog(program)}");
        gl.DeleteShader(vertex);
        gl.DeleteShader(fragment);
    }

    public void Use() => gl.UseProgram(program);

    public void Set(string name, int value) => gl.Uniform1(Location(name), value);

    public void Set(string name, float value) => gl.Uniform1(Location(name), value);

    public void Set(string name, Vector2 value) => gl.Uniform2(Location(name), value);

    public void Set(string name, Vector3 value) => gl.Uniform3(Location(name), value);

    public void Set(string name, Vector4 value) => gl.Uniform4(Location(name), value);

    public unsafe void Set(string name, Matrix4x4 value) => gl.UniformMatrix4(Location(name), 1, false, (float*)&value);

    int Location(string name)
    {
        if (!locations.TryGetValue(name, out int location))
            locations[name] = location = gl.GetUniformLocation(program, name);
        return location;
    }

    uint Compile(ShaderType type, string file, string head)
    {
        uint shader = gl.CreateShader(type);
        gl.ShaderSource(shader, head + Read(file));
        gl.CompileShader(shader);
        if (gl.GetShader(shader, ShaderParameterName.CompileStatus) == 0)
            throw new InvalidOperationException($"{file}: {gl.GetShaderInfoLog(shader)}");
        return shader;
    }

    static string Read(string file)
    {
        using var stream = Assembly.GetExecutingAssembly().GetManifestResourceStream("shader/" + file)
            ?? throw new FileNotFoundException($"The engine has no shader file {file}.");
        using var reader = new StreamReader(stream);
        return string.Join('\n', reader.ReadToEnd().Split('\n').Select(line => line.StartsWith("#include") ? Read(line.Split('"')[1]) : line));
    }
}

/// <summary>Parts of a program that are switched on only where they are needed.</summary>
[Flags]
enum Features { None, Skinned = 1, Holes = 2, Effects = 4, Shadows = 8, Terrain = 16 }
