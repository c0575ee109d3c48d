namespace Client;

public interface ITimerBehaviour
{
    void TimerUpdate();
}
