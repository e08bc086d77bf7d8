namespace Kestrane.Engine.Tests;

public class TasksShould : HeadlessTest
{
    [Fact]
    public void ReportWhatFailedButNotWhatWasCancelled()
    {
        Game.ExpectsErrors = true;
        Fail().Forget("Breaking the seed jar");
        Task.FromCanceled(new CancellationToken(canceled: true)).Forget("Waiting");
        Game.Run(0.1f);

        string error = Assert.Single(Game.Errors);
        Assert.StartsWith("Breaking the seed jar", error);
        Assert.Contains("It was made to fail.", error);

        async Task Fail()
        {
            await Host.Clock.NextFrame();
            throw new InvalidOperationException("It was made to fail.");
        }
    }

    [Fact]
    public void LetAHeadlessGameRunUntilTheyHaveEnded()
    {
        bool isDone = false;
        First().Forget("The first part");
        Game.RunUntilIdle();
        Assert.True(isDone);

        async Task First()
        {
            await Host.Clock.Delay(1f);
            Second().Forget("The second part");
        }

        async Task Second()
        {
            await Host.Clock.Delay(1f);
            isDone = true;
        }
    }

    [Fact]
    public void HoldTheClockWhileTheyAreAnsweredFromOutside()
    {
        float answeredAt = -1f;
        int thread = Environment.CurrentManagedThreadId;
        Ask().Forget("Asking outside");
        Game.RunFrame();
        Game.RunFrame();

        Assert.Equal(1f / 60f, answeredAt, 1e-5f);

        async Task Ask()
        {
            // Real time, as a server would take it.
            Task outside = Task.Delay(TimeSpan.FromMilliseconds(100), TimeProvider.System);
            Host.HoldClockFor(outside);
            await outside;
            Assert.Equal(thread, Environment.CurrentManagedThreadId);
            answeredAt = Host.Clock.RealTime;
        }
    }
}
