using Engine.Windowed;

namespace Tests.Frame;

public class WorkerTests
{
    [Fact]
    public void All_work_is_done_by_a_few_threads()
    {
        var workers = new ThreadWorkers();
        int atOnce = 0, most = 0;
        using var done = new CountdownEvent(20_000);
        for (int i = 0; i < done.InitialCount; i++)
        {
            workers.Run(() =>
            {
                int now = Interlocked.Increment(ref atOnce);
                most = Math.Max(most, now);
                Interlocked.Decrement(ref atOnce);
                done.Signal();
            });
        }
        Assert.True(done.Wait(TimeSpan.FromSeconds(30)));
        Assert.InRange(most, 1, Math.Max(Environment.ProcessorCount / 2, 1));
    }

    [Fact]
    public void At_the_end_nothing_goes_on()
    {
        var workers = new ThreadWorkers();
        int begun = 0, ended = 0;
        for (int i = 0; i < 100; i++)
        {
            workers.Run(() =>
            {
                Interlocked.Increment(ref begun);
                Thread.Yield();
                Interlocked.Increment(ref ended);
            });
        }
        workers.Dispose();
        Assert.Equal(begun, ended);
    }
}
