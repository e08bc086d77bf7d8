using Microsoft.Extensions.Time.Testing;

namespace Kestrane.Server.Tests;

public class CrowdShould
{
    /// <summary>The game gives up after ten seconds and retries, so a longer queue would only fill with calls that nothing waits for.</summary>
    [Fact]
    public async Task RefuseCallsThatWouldWaitTooLong()
    {
        var clock = new FakeTimeProvider();
        var crowd = new Crowd(clock);
        Queue<(TaskCompletionSource<int> End, Task<int> Call)> waiting = [];

        // Each call takes 100 ms. From the first ones the server learns that pace, which leaves room for a queue of thirty.
        for (int i = 0; i < 400; i++)
        {
            await Join($"{i}");
            await EndFirst();
        }
        for (int i = 0; i < 31; i++)
            await Join($"player {i}");
        for (int i = 0; i < 5; i++)
        {
            crowd.Measure(i == 0 ? "modest" : "late", () =>
            {
                clock.Advance(TimeSpan.FromMilliseconds(i == 0 ? 1 : 100));
                return i;
            });
        }

        // Who takes little time isn't refused because of those who take much.
        Assert.Equal(503, (await Assert.ThrowsAsync<Refusal>(() => Join("late"))).HttpStatus);
        await Join("modest");
        for (int i = 0; i < 5; i++)
            await EndFirst();
        await Join("late");

        async Task Join(string player)
        {
            var end = new TaskCompletionSource<int>();
            Task<int> call = crowd.Join(player, () => end.Task);
            if (call.IsFaulted)
                await call;
            waiting.Enqueue((end, call));
        }

        async Task EndFirst()
        {
            clock.Advance(TimeSpan.FromMilliseconds(100));
            (TaskCompletionSource<int> end, Task<int> call) = waiting.Dequeue();
            end.SetResult(0);
            await call;
        }
    }

    [Fact]
    public async Task RefuseAtOnceAPlayerWhoSendsTooManyCalls()
    {
        await using RunningServer server = await RunningServer.Start();
        TestPlayer player = await server.LogIn(), other = await server.LogIn();
        using var isOver = new ManualResetEventSlim();
        Task busy = await HoldUp(server, player, isOver);

        Task<int>[] calls = [.. Enumerable.Range(0, 60).Select(_ => Call(player))], refused = new Task<int>[10];
        for (int i = 0; i < refused.Length; i++)
            refused[i] = await Task.WhenAny(calls.Except(refused));
        Task<int> others = Call(other);
        isOver.Set();
        await busy;

        Assert.All(await Task.WhenAll(refused), status => Assert.Equal(503, status));
        Assert.All(await Task.WhenAll(calls.Except(refused).Append(others)), status => Assert.Equal(200, status));

        static async Task<int> Call(TestPlayer player) => (await player.TryCall("GetServerTime")).Status;
    }

    [Fact]
    public async Task LetOthersInWhileADeviceLogsInAgainAndAgain()
    {
        await using RunningServer server = await RunningServer.Start();
        using var isOver = new ManualResetEventSlim();
        Task busy = await HoldUp(server, await server.LogIn("impatient"), isOver);

        Task[] logins = [.. Enumerable.Range(0, 400).Select(_ => server.LogIn("impatient"))];
        await RealTime.Pass(1, "The logins are on their way to the queue");
        Task<TestPlayer> other = server.LogIn("other");
        await RealTime.Pass(0.2, "This one comes behind them");
        isOver.Set();
        await other;
        Assert.InRange(logins.Count(login => login.IsCompleted), 0, 200);
        await Task.WhenAll([busy, .. logins]);
    }

    /// <summary>Has all calls wait until the event is set.</summary>
    /// <returns>The work that holds them up, once it has begun.</returns>
    private static async Task<Task> HoldUp(RunningServer server, TestPlayer player, ManualResetEventSlim isOver)
    {
        var hasBegun = new TaskCompletionSource(TaskCreationOptions.RunContinuationsAsynchronously);
        Task busy = Task.Run(() => server.Change(player, _ =>
        {
            hasBegun.SetResult();
            isOver.Wait(RealTime.Patience);
        }));
        await hasBegun.Task;
        return busy;
    }
}
