namespace Client;

[LuaBound]
public enum E_SceneType : sbyte
{
    None = -1, Login = 0, Main = 1, Indoor = 2, Transcript = 3, Arena = 4, WorldBoss = 5, ExperTask = 6, Boss = 7,
    SchoolQieCuo = 10, WaveTranscript = 11, Other = 100,
}
