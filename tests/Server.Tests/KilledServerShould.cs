/*
 * Kills a server process again and again while several players take turns, then checks that their
 * coins, steps and turn counts are exact. A host inside the test first creates the players in a
 * data folder, the separate process then serves the same folder, and a second host finally reads
 * the results from it. Each phase closes before the next one opens the folder. The players repeat
 * unanswered calls under an unchanged key, which is how the server can tell a repeat from a new
 * turn.
 */
using System.Text.Json;
using Nakama;

namespace Kestrane.Server.Tests;

public class KilledServerShould
{
    private const int PLAYERS = 4;
    /// <summary>
    /// Must stay above the planned turns, because each turn bets one step.
    /// </summary>
    private const int STEPS = 5000;
    private const int COINS_OF_GAP = 5;

    private static readonly int plannedKills = Length.Of(brief: 3, full: 10);
    /// <summary>
    /// A brief run has 3 kills and 75 turns for each player, a full run 10 kills and 250 turns.
    /// </summary>
    private static readonly int plannedTurns = plannedKills * 25;

    /// <summary>Players go on through crashes, and each turn counts exactly once.</summary>
    [Fact]
    public async Task LoseNothingAndCountNothingTwice()
    {
        string folder = Directory.CreateTempSubdirectory("furrowmint-killed-").FullName;
        string[] devices = [.. Enumerable.Range(0, PLAYERS).Select(number => $"device-{number}")];
        string key;
        // Keeps the value of the last device only, which serves for all because new players start
        // with the same coins.
        long coinsBefore = 0;
        await using (ServerHost host = await ServerHost.Start(new ServerOptions { DataFolder = folder }))
        {
            key = host.Key;
            foreach (string device in devices)
                coinsBefore = await host.Database.Run(store => FillUp(host, store, device));
        }

        // Released once for each finished turn, so the kills are spread by progress and not by
        // time.
        using var played = new SemaphoreSlim(0);
        int repeated = 0;
        using (var process = new ServerProcess(folder) { Key = key })
        {
            process.Start();
            Task players = Task.WhenAll(devices.Select(device =>
                Play(process.Address, key, device, () => played.Release(), () => Interlocked.Increment(ref repeated))));
            for (int kill = 0; kill < plannedKills; kill++)
            {
                // Dividing by one more than the kills leaves turns to play after the last restart.
                // In a brief run, 4 * 75 / 4 = 75 turns pass before each kill, 225 of 300 in all.
                for (int turn = 0; turn < PLAYERS * plannedTurns / (plannedKills + 1); turn++)
                    Assert.True(await played.WaitAsync(RealTime.Patience), "The players should have finished their turns by now.");
                process.Kill();
                process.Start();
            }
            await players;
        }

        await using (ServerHost host = await ServerHost.Start(new ServerOptions { DataFolder = folder }))
        {
            foreach (string device in devices)
            {
                (long coins, long steps, long turns) = await host.Database.Run(store => Count(host, store, device));
                // In a brief run each player gains 75 * 5 * 100 = 37,500 coins and keeps 4,925
                // steps.
                Assert.Equal((plannedTurns * COINS_OF_GAP * 100L, STEPS - plannedTurns, plannedTurns), (coins - coinsBefore, steps, turns));
            }
        }
        // Without calls that were hit by a crash, the exact sums above would prove nothing about
        // repeats.
        Assert.True(repeated >= plannedKills / 2, $"Only {repeated} calls were hit by a crash");
        Directory.Delete(folder, recursive: true);
    }

    private static async Task Play(Uri address, string key, string device, Action onPlayed, Action onRepeated)
    {
        Client client = LibraryClient.To(address, key, retries: 2);
        ISession session = await Until(() => client.AuthenticateDeviceAsync(device), onRepeated);
        for (int turn = 0; turn < plannedTurns; turn++)
        {
            // Set outside the repeated call, so all attempts at one turn share the key and the
            // next turn gets a new one.
            LibraryClient.UseKey(Guid.NewGuid().ToString());
            await Until(() => client.RpcAsync(session, "ProcessTurn", Turn()), onRepeated);
            onPlayed();
        }
    }

    /// <summary>Repeats the call until it is answered, as a player does with the "retry" button.</summary>
    private static async Task<T> Until<T>(Func<Task<T>> call, Action onRepeated)
    {
        while (true)
        {
            try
            {
                return await call();
            }
            catch (Exception exception) when (exception is HttpRequestException or TaskCanceledException or TimeoutException)
            {
                onRepeated();
                await RealTime.Pass(0.02, "The server is being started again");
            }
        }
    }

    // Each attempt names another transaction, so that only the call's key tells a repeat from a new turn.
    private static string Turn() => JsonSerializer.Serialize(new
    {
        transaction_id = Guid.NewGuid(),
        bet = 1,
        collectables = new[] { new { itemId = "empty_collectable", amount = 1 } },
        vc = new { itemId = "CN", amount = COINS_OF_GAP }
    });

    private static long FillUp(ServerHost host, Store store, string device)
    {
        PlayerSession player = host.Features.Get<Logins>().Enter(store, Logins.DEVICE, device, create: true)!.Value.Player;
        player.Balances["ST"] = STEPS;
        return player.Balances["CN"];
    }

    private static (long Coins, long Steps, long Turns) Count(ServerHost host, Store store, string device)
    {
        PlayerSession player = host.Features.Get<Logins>().Enter(store, Logins.DEVICE, device, create: false)!.Value.Player;
        return (player.Balances["CN"], player.Balances["ST"], player.Statistics["steps"]);
    }
}
