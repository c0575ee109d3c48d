using Silk.NET.OpenGL;

namespace Engine.Windowed;

/// <summary>The variants of the model programs, each compiled when it is first needed.</summary>
sealed class GlPrograms(GL gl, bool isSoftware)
{
    const int Variants = 16 * 5;

    readonly GlProgram?[] surfaces = new GlProgram?[Variants], flats = new GlProgram?[Variants];
    readonly int[] pictures = new int[Variants];
    GlProgram? current;

    /// <summary>Light and view are set once in each picture, at a program's first use.</summary>
    public void BeginPicture() => current = null;

    public GlProgram Surface(Features features, int influences, ScenePicture picture)
    {
        int number = Number(features, influences);
        var program = surfaces[number] ??= Make("surface", features, influences);
        if (current != program)
        {
            program.Use();
            current = program;
        }
        if (pictures[number] != picture.Number)
        {
            pictures[number] = picture.Number;
            SetLight(program, features, picture);
        }
        return program;
    }

    public GlProgram Flat(Features features, int influences)
    {
        int number = Number(features, influences);
        var program = flats[number] ??= Make("flat", features, influences);
        program.Use();
        current = null;
        return program;
    }

    static int Number(Features features, int influences) => (int)features * 5 + ((features & Features.Skinned) == 0 ? 0 : influences);

    static void SetLight(GlProgram program, Features features, ScenePicture picture)
    {
        var light = picture.Light;
        program.Set("uView", picture.View);
        program.Set("uEye", picture.Eye);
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
        program.Set("uMovingPlace", picture.MovingPlace);
        program.Set("uShadowSoftness", picture.ShadowSoftness);
    }

    GlProgram Make(string name, Features features, int influences)
    {
        List<string> switches = [$"JOINT_LINE {ScenePicture.JointLine}"];
        if ((features & Features.Skinned) != 0)
            switches.AddRange(["SKINNED", "ROUND", $"INFLUENCES {influences}"]);
        if ((features & Features.Holes) != 0)
            switches.Add("HOLES");
        if ((features & Features.Effects) != 0)
            switches.Add("EFFECTS");
        if ((features & Features.Shadows) != 0)
            switches.AddRange(isSoftware ? ["SHADOWS"] : ["SHADOWS", "SOFT"]);
        var program = new GlProgram(gl, name + ".vert", name + ".frag", [.. switches]);
        program.Use();
        program.Set("uTexture", 0);
        program.Set("uJoints", 1);
        program.Set("uStillShadows", 2);
        program.Set("uMovingShadows", 3);
        program.Set("uStone", 4);
        return program;
    }
}
