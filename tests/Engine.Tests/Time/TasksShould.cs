namespace Kestrane.Engine.Tests;

public class TasksShould : HeadlessTest
{
    [Fact]
    public void ReportFailuresButNotCancellations()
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

    [Theory]
    [InlineData(0)]
    [InlineData(100)]
    public void HoldTheClockWhileAnotherThreadAnswersThem(int milliseconds)
    {
        int thread = Environment.CurrentManagedThreadId;
        List<double> answers = [];
        Game.Run(1f);
        Ask().Forget("Asking outside");
        Game.RunFrame();

        Assert.Equal([1.0, 1.0], answers);

        async Task Ask()
        {
            for (int i = 0; i < 2; i++)
            {
                Task outside = Task.Run(() => RealTime.Pass(milliseconds / 1000.0, "A server takes this time"));
                Host.HoldClockFor(outside);
                await outside;
                Assert.Equal(thread, Environment.CurrentManagedThreadId);
                answers.Add(Host.Clock.RealTime);
            }
        }
    }
}
