using System.Diagnostics;
using Kestrane.Tolvik;

namespace Kestrane.Tests.Backend;

public sealed class KilledServerShould
{
    private const int GAP_COINS = 5;

    private static readonly int plannedKills = Length.Of(brief: 3, full: 10);
    private static readonly int plannedTurns = plannedKills * 100;

    [Fact]
    public void LoseNoTurnAndCountNoneTwice()
    {
        using var server = new ServerProcess();
        server.Start();
        using var game = new HeadlessGame(typeof(Client).Assembly);
        using var client = new Client("furrowmint", server.Address.Host, server.Address.Port, server.Key, false, game.Host);
        string player = Await(client.AnonymousLogin("a device")).playfabResult.PlayerId;
        var settings = new TitleData();
        settings.Init(Await(client.GetStaticMetadata())!.title_data);
        int coinValue = settings.GetDeserializedValue<Dictionary<string, int>>("coins_values_per_level")!["1"];

        server.Kill();
        (long stepsBefore, long coinsBefore, long turnsBefore) = server.Look(player, session =>
        {
            session.Balances["ST"] = plannedTurns + 10;
            return (session.Balances["ST"], session.Balances["CN"], session.Statistics["steps"]);
        });
        server.Start();

        int kills = 0;
        client.OnNetwrokConnectionUnreachable += () =>
        {
            server.Start();
            client.netManager.RetryConnections().Forget("Trying again");
        };

        for (int turn = 0; turn < plannedTurns; turn++)
        {
            // The server is killed at another point of the call each time: before the call arrives, while it is carried out, or after the
            // answer.
            Task<bool> killing = Task.FromResult(true);
            if (turn % (plannedTurns / plannedKills) == 50)
                killing = KillAfter(microseconds: 300 * kills++);

            var found = new Dictionary<string, object?> { ["itemId"] = "empty_collectable", ["amount"] = 1 };
            Await(client.ProcessTurn([found], "CN", GAP_COINS, 1, player, Catalog.VERSION, "bucket", false, plannedTurns - turn, 0));
            Await(killing);
        }

        Assert.Equal(plannedKills, kills);
        server.Kill();
        (long steps, long coins, long turns) =
            server.Look(player, session => (session.Balances["ST"], session.Balances["CN"], session.Statistics["steps"]));
        Assert.Equal(stepsBefore - plannedTurns, steps);
        Assert.Equal(coinsBefore + plannedTurns * GAP_COINS * coinValue, coins);
        Assert.Equal(turnsBefore + plannedTurns, turns);

        Task<bool> KillAfter(int microseconds)
        {
            Task<bool> killing = Task.Run(() =>
            {
                long start = Stopwatch.GetTimestamp();
                while (Stopwatch.GetElapsedTime(start).TotalMicroseconds < microseconds)
                    Thread.SpinWait(10);

                server.Kill();
                return true;
            });
            game.Host.HoldClockFor(killing);
            return killing;
        }

        T Await<T>(Task<T> task)
        {
            game.RunUntil(() => task.IsCompleted, 100f);
            return task.GetAwaiter().GetResult();
        }
    }
}
