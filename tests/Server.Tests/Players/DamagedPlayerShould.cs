/*
 * Damages the stored data of one player or of the whole database file and checks that the player
 * is recognized, rescued from the copy, and that others can play on. Before each test,
 * InitializeAsync starts a server with two befriended players who own 7 coins each and have made
 * the calls in the list once. Damage to the file is done inside RestartAfter, while the server is
 * down. LogInToHosted then tells whether a player counts as damaged, and Rescue sends the calls
 * that look for the copy and go on from it.
 */
using System.Text.Json;
using Microsoft.Data.Sqlite;

namespace Kestrane.Server.Tests;

public sealed class DamagedPlayerShould : IAsyncLifetime
{
    private const string ADA = "ada's device", BEN = "ben's device", COINS = SampleFeature.COINS;
    /// <summary>
    /// The number in the answer to a hosted login that is refused because the player's data is
    /// damaged.
    /// </summary>
    private const int DAMAGED = 15;

    /// <summary>Calls in which players meet others.</summary>
    private static readonly (string Call, object? Request)[] calls =
    [
        ("GetPlayerVirtualCurrency", null), ("GetFriends", null), ("GetSuggestedFriends", null), ("GetNews", null), ("GetInboxItems", null),
        ("FindAttackMatch", null), ("FindStealMatch", null), ("GetAllMissions", null), ("GetCollection", null),
        ("GetInvitedUsers", null), ("GetDailyRewards", null),
        ("GetLeaderboards", new { id = "XP", leaderboards = new[] { "friends", "local", "global" } }),
    ];

    private RunningServer server = null!;
    private TestPlayer ada = null!, ben = null!;

    /// <summary>
    /// Hides System.IO.File within this class, which is why that one is written with its full name
    /// below.
    /// </summary>
    private string File => Path.Combine(server.Folder, "furrowmint.db");

    private string Copy => Path.Combine(server.Folder, "furrowmint.copy.db");

    public async ValueTask InitializeAsync()
    {
        server = await RunningServer.Start();
        server.ExpectsErrors = true;
        (ada, ben) = (await server.LogIn(ADA), await server.LogIn(BEN));
        await server.Get<Database>().Run(store =>
        {
            var players = new Players(store);
            server.Get<Friendships>().Befriend(players.Find(ada.Id)!, players.Find(ben.Id)!);
        });
        // Makes the calls once so that whatever they store for a player exists before a test does
        // its damage.
        foreach (TestPlayer player in (TestPlayer[])[ada, ben])
        {
            await server.Change(player, record => record.Balances[COINS] = 7);
            foreach ((string call, object? request) in calls)
                await player.Call(call, request);
        }
    }

    public ValueTask DisposeAsync() => server.DisposeAsync();

    /// <summary>The player's copy stays at one moment, however long they are away and whatever other players do meanwhile.</summary>
    [Fact]
    public async Task RestoreAPlayerFromOneCopyWhileOthersPlay()
    {
        DateTime copied = default;
        Assert.Null(await server.RestartAfter(() =>
        {
            // Taken while the server is down and before the damage, to be compared with the time
            // that FindCopy reports after several more restarts.
            copied = System.IO.File.GetLastWriteTimeUtc(Copy);
            // Two kinds of damage for one player: an amount whose checksum is missing, and a
            // document whose text has changed. Ben's rows stay as they are.
            Execute($"UPDATE amounts SET amount = 12, checksum = NULL WHERE code = '{COINS}' AND player = '{ada.Id}'");
            Execute($"UPDATE documents SET json = replace(json, 'T', 'U') WHERE feature = 'friends' AND player = '{ada.Id}'");
        }));
        // Ben gains a coin in each of the three rounds, which takes him from 7 to 10. The restarts
        // in between give the server the chance to replace the copy, and Ada's part of it must not
        // be lost by that.
        for (int day = 0; day < 3; day++)
        {
            ben = await server.LogIn(BEN);
            await server.Change(ben, record => record.Balances[COINS]++);
            await CheckCalls(ben);
            await server.Restart();
        }

        Assert.Equal((400, DAMAGED), await LogInToHosted(ADA));
        (int status, JsonElement found) = await Rescue("FindCopy", ADA);
        Assert.Equal((200, copied), (status, found.GetProperty("Time").GetDateTime()));
        Assert.Equal(200, (await Rescue("GoOnFromCopy", ADA)).Status);
        // Going back is possible once. Ada is sound again after the first call, and Ben was never
        // damaged, so neither may be set back.
        Assert.Equal(400, (await Rescue("GoOnFromCopy", ADA)).Status);
        Assert.Equal(400, (await Rescue("GoOnFromCopy", BEN)).Status);

        ada = await server.LogIn(ADA);
        await CheckCalls(ada);
        // Ada has the 7 coins of the copy and not the 12 of the damaged row. Ben keeps his 10, so
        // the rescue hasn't turned the whole file back.
        Assert.Equal((7, 10), (await Coins(ada), await Coins(ben)));
        Assert.Contains(ben.Id, await ada.Call("GetFriends"));
        await server.Restart();
        Assert.Equal((200, 0), await LogInToHosted(ADA));
        // Once Ada is rescued, no separate copy may be left beside the regular one.
        Assert.Equal(["furrowmint.copy.db"], Directory.GetFiles(server.Folder, "*.copy*").Select(Path.GetFileName));
    }

    [Fact]
    public async Task BeFoundWhileTheServerRuns()
    {
        await server.Get<Database>().Run(store => store.Execute("UPDATE documents SET json = 'x' WHERE player = ?1", ada.Id));
        // Ben is a friend of the damaged player, and his calls must still succeed. Ada's open
        // session ends with 401, and her next login names the damage.
        await CheckCalls(ben);
        Assert.Equal(401, (await ada.TryCall("GetFriends")).Status);
        Assert.Equal((400, DAMAGED), await LogInToHosted(ADA));
    }

    [Fact]
    public async Task BeginAnewWithoutACopy()
    {
        await server.RestartAfter(() =>
        {
            Execute($"UPDATE documents SET json = 'x' WHERE player = '{ada.Id}'");
            // Follows the damage, so the copy holds the same broken documents and offers nothing
            // to go back to.
            System.IO.File.Copy(File, Copy, overwrite: true);
        });

        Assert.False((await Rescue("FindCopy", ADA)).Body.TryGetProperty("Time", out _));
        // Succeeds without a copy too: the player keeps the id but starts with 0 coins, and the
        // damaged file is put aside.
        Assert.Equal(200, (await Rescue("GoOnFromCopy", ADA)).Status);
        Assert.Equal(ada.Id, (await server.LogIn(ADA)).Id);
        Assert.Equal((0, 7), (await Coins(ada), await Coins(ben)));
        Assert.True(System.IO.File.Exists(File + ".damaged"));
    }

    /// <summary>A flipped bit anywhere in the file either has no effect, or is detected and repaired.</summary>
    [Fact]
    public async Task LoseNothingToASingleBit()
    {
        byte[] sound = [];
        await server.RestartAfter(() => sound = System.IO.File.ReadAllBytes(File));
        var random = new Random(Length.Of(brief: 1, full: RunningServer.Seed));
        List<string> lost = [];
        for (int turned = 0; turned < Length.Of(brief: 40, full: 640); turned++)
        {
            (int place, int bit) = (random.Next(sound.Length), random.Next(8));
            // Works on a duplicate, so that each round starts from the sound bytes with exactly
            // one bit turned. For bit 3 the mask is 8.
            byte[] damaged = [.. sound];
            damaged[place] ^= (byte)(1 << bit);
            await server.RestartAfter(() =>
            {
                // Clears what the round before has left, such as a file put aside as damaged, so
                // that the rounds don't influence each other.
                foreach (string file in Directory.GetFiles(server.Folder, "furrowmint.*"))
                    System.IO.File.Delete(file);
                System.IO.File.WriteAllBytes(File, damaged);
                System.IO.File.WriteAllBytes(Copy, sound);
            });

            foreach (string device in (string[])[ADA, BEN])
            {
                (int status, int number) = await LogInToHosted(device);
                // A recognized damage is fine and gets repaired from the copy. Any other refusal
                // counts as a loss, since the player would have no way back.
                if (number == DAMAGED)
                    await Rescue("GoOnFromCopy", device);
                else if (status != 200)
                    lost.Add($"{place}.{bit}: the login answers {status}");
            }
            lost.AddRange(await FindLosses($"{place}.{bit}", ADA, ada.Id));
            lost.AddRange(await FindLosses($"{place}.{bit}", BEN, ben.Id));
        }
        Assert.Empty(lost);
    }

    /// <summary>
    /// Gathers the losses instead of stopping at the first, so that a failure lists the affected
    /// places and bits together.
    /// </summary>
    private async Task<List<string>> FindLosses(string damage, string device, string id)
    {
        List<string> lost = [];
        TestPlayer player = await server.LogIn(device);
        if (player.Id != id)
            lost.Add($"{damage}: {device} has become a stranger");
        foreach ((string call, object? request) in calls)
        {
            (int status, JsonElement body) = await player.TryCall(call, request);
            if (status != 200)
                lost.Add($"{damage}: {call} answers {status} {body}");
        }
        // Both the sound file and the copy hold 7 coins, so another number means that the damage
        // went unnoticed or the repair went wrong.
        if (await Coins(player) != 7)
            lost.Add($"{damage}: {device} has {await Coins(player)} coins");
        return lost;
    }

    private static async Task CheckCalls(TestPlayer player)
    {
        foreach ((string call, object? request) in calls)
            await player.Call(call, request);
    }

    private Task<long> Coins(TestPlayer player) => server.Look(player, record => record.Balances[COINS]);

    private Task<(int Status, JsonElement Body)> Rescue(string call, string device) =>
        server.Send("POST", "/hosted/" + call, server.KeyHeader, JsonSerializer.Serialize(new { DeviceId = device }));

    /// <summary>
    /// Returns 0 if the answer has no number, as after a successful login.
    /// </summary>
    private async Task<(int Status, int Number)> LogInToHosted(string device)
    {
        (int status, JsonElement body) = await Rescue("LoginWithDevice", device);
        return (status, body.TryGetProperty("number", out JsonElement number) ? number.GetInt32() : 0);
    }

    /// <summary>Changes the file as a faulty disk would: the server's checksums aren't updated.</summary>
    private void Execute(string sql)
    {
        // Without pooling the file is released when the connection is disposed. A pooled
        // connection would keep it open while the test copies it or the server starts again.
        using var connection = new SqliteConnection($"Data Source={File};Pooling=False");
        connection.Open();
        using SqliteCommand command = connection.CreateCommand();
        command.CommandText = sql;
        // A statement that touches no row would leave the player sound, and the test would check
        // nothing.
        Assert.NotEqual(0, command.ExecuteNonQuery());
    }
}
