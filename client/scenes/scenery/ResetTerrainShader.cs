namespace Client;

/// <summary>Gives painted ground back its shader.</summary>
[InContent]
public sealed class ResetTerrainShader : Component
{
    const string TerrainShader = "Terrain 4 Textures";

    protected override void OnEnabled()
    {
        var marked = Object.AllBelow<TerrainMarker>(inactive: true);
        EngineLog.Plain(marked.Count);
        if (marked.Count == 0 || GameUtil.FindShader(TerrainShader) is not { } shader)
            return;
        foreach (var material in marked.Select(marker => marker.Object.Get<MeshView>()).SelectMany(view => view?.Materials ?? []))
            material.Shader = shader;
    }
}
