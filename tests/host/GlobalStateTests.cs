namespace Tests;

public class GlobalStateTests : EngineTest
{
    [Fact]
    public void A_logout_clears_the_player_and_keeps_the_rest()
    {
        var state = QVGlobalData.Instance;
        (state.charName, state.appName, state.schoolparty_endtime, state.TrackTeamId) = ("青云", "vrek", 7, 3);
        state.AddPreLoadModelCount(2);
        for (int i = 0; i < 3; i++)
            state.RemovePreLoadModelCount(1);
        Assert.Equal(2, state.curPreLoadModelCount);

        MsgEvent.Broadcast(Event_Name.ClearAllData);
        Assert.Same(state, QVGlobalData.Instance);
        Assert.Equal(("", "vrek", 7u, -1, 0), (state.charName, state.appName, state.schoolparty_endtime, state.TrackTeamId, state.curPreLoadModelCount));
    }

    [Fact]
    public void The_builds_settings_are_read()
    {
        Assert.Equal(15ul, GameConst.packetNameDataLen);
        Assert.Equal(8, BuildSettings.EncryptionVector.Length);
        Assert.EndsWith("/OBT/Android/StreamingAssets/AssetBundles/", AppConst.WebUrl);
        Layers.Set("Ground", 9);
        Assert.Equal((1 << 9, 0), (GameConst.GroundLayer, GameConst.NpcUnitLayer));
    }
}
