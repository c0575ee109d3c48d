namespace Client;

sealed partial class SceneManager
{
    const int LoginSceneID = (int)E_SceneIDType.Login;

    string lastSound = "";

    /// <summary>One of the current scene's pieces, by chance. Without a scene it is the login's.</summary>
    [LuaBound]
    public void PlaySceneMusic()
    {
        if (sceneID <= 0)
            sceneID = LoginSceneID;
        using var row = Tables.Row(sceneID, "SceneTemplate");
        using var pieces = row?["szMusic"] as LuaTable;
        if (pieces != null)
            PlayBackSound(pieces.Length > 0 ? pieces.Get<string>(Chance.Range(1, pieces.Length + 1)) : "");
    }

    [LuaBound]
    public void PlaySceneMusic(string name) => PlayBackSound(name);

    [LuaBound]
    public void PlayBackSound(string name)
    {
        PlayBackSound(false);
        lastSound = name;
        PlayBackSound(true);
    }

    /// <summary>Stops the music that was started last, or goes on with it.</summary>
    [LuaBound]
    public void PlayBackSound(bool play)
    {
        if (lastSound != "")
            SoundManager.PlayBacksound(lastSound, play);
    }
}
