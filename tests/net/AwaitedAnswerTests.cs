namespace Tests.Net;

public class AwaitedAnswerTests : EngineTest
{
    /// <summary>Else a busy machine lets the game of a test run on for minutes before the server has its turn.</summary>
    [Fact]
    public void An_answer_ends_no_wait_for_what_was_asked_after_it_had_come()
    {
        var answer = new AwaitedAnswer();
        answer.Begin();
        int login = answer.Question;
        answer.Begin();
        answer.Arrive(login);
        Assert.Equal(1, App.WaitingOutside);
        answer.Arrive(answer.Question);
        Assert.Equal(0, App.WaitingOutside);
    }
}
