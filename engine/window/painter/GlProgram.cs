using System.Reflection;
using Silk.NET.OpenGL;

namespace Engine.Windowed;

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
