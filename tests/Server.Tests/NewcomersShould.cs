/*
 * Tests how the server admits new players and when it forgets them. On a shared server strangers
 * are limited in number, and an inviter's proof lets friends in beside them. The tests create
 * players through the login calls, many of them at once, and count the answers with status 200.
 * Time passes by advancing the server's clock. Old players are checked for deletion when newcomers
 * arrive, so the last two tests log in new players to set this off.
 */
using System.Text.Json;

namespace Kestrane.Server.Tests;

public class NewcomersShould
{
    /// <summary>Without a limit on a shared server, a script could fill the disk with new players.</summary>
    [Theory]
    [InlineData(true, 100)]
    [InlineData(false, 120)]
    public async Task BeAdmittedAtALimitedRateOnASharedServer(bool isShared, int admitted)
    {
        await using RunningServer server = await RunningServer.Start(isShared: isShared);
        // All 120 arrive without the clock being moved, so a shared server lets in its 100 and
        // refuses 20.
        Assert.Equal(admitted, (await Join(120)).Count(status => status == 200));
        if (!isShared)
            return;

        server.Clock.Advance(TimeSpan.FromMinutes(1));
        // One minute frees six places, one for every ten seconds, and not the whole hundred again.
        Assert.Equal(6, (await Join(10)).Count(status => status == 200));

        Task<int[]> Join(int players) => Task.WhenAll(Enumerable.Range(0, players).Select(async _ => (await server.Send(
            "POST", "/v2/account/authenticate/device?create=true&", server.KeyHeader, $$"""{"id":"{{Guid.NewGuid()}}"}""")).Status));
    }

    /// <summary>Behind a proxy, only the last address of the header is the proxy's own word.</summary>
    [Theory]
    [InlineData("X-Forwarded-For", true)]
    [InlineData(null, false)]
    public async Task NotBeKeptOutByOneWhoMakesUpMany(string? header, bool isAdmitted)
    {
        await using RunningServer server = await RunningServer.Start(isShared: true, addressHeader: header);
        TestPlayer inviter = await server.LogIn();
        string link = (await inviter.Call<JsonElement>("GenerateInviteLink")).GetProperty("invite_link").GetString()!;
        // The first address is a different invention each time. The last ones differ too, from
        // 2001:db8:7::0 to ::6d, but share their first 64 bits, so the limit has to hold for the
        // network and not for the single address.
        for (int i = 0; i < 110; i++)
            await Join($"{i}.0.0.1, 2001:db8:7::{i:x}");

        // Refused under both settings: with the header the flooded network is full, and without it
        // these requests count as coming from one place.
        Assert.Equal(400, await Join("198.51.100.1, 2001:db8:7::ffff"));
        // Here the flooded network is the invented part and the last address is new. With the
        // header the player gets in, without it the header is ignored and the place is still full.
        Assert.Equal(isAdmitted ? 200 : 400, await Join("2001:db8:7::1, 198.51.100.1"));
        // A made-up proof doesn't help, while the real one from the link opens the same full
        // network.
        Assert.Equal(400, await Join("2001:db8:7::1", "0123456789abcdef"));
        Assert.Equal(200, await Join("2001:db8:7::1", link.Split("proof=")[1]));

        async Task<int> Join(string address, string? proof = null) => (await server.Send(
            "POST", "/hosted/LoginWithDevice", server.KeyHeader,
            JsonSerializer.Serialize(new { DeviceId = Guid.NewGuid(), Inviter = proof == null ? null : inviter.Id, Proof = proof }),
            ("X-Forwarded-For", address))).Status;
    }

    /// <summary>Friends don't count among strangers, and a script could otherwise have each new player invite ten more.</summary>
    [Fact]
    public async Task BringFriendsOnlyWithinTheShareOfWhoHasInvitedThem()
    {
        await using RunningServer server = await RunningServer.Start(isShared: true);
        TestPlayer[] friends = await Invite(await server.LogIn(), 10);
        foreach (TestPlayer friend in friends)
            await Invite(friend, 3);

        // The friends' friends have taken the places of strangers.
        Assert.Equal(100 - 1 - 30, (await Task.WhenAll(Enumerable.Range(0, 100).Select(number => Join($"{number}")))).Count(status => status == 200));

        async Task<TestPlayer[]> Invite(TestPlayer inviter, int count)
        {
            string proof = (await inviter.Call<JsonElement>("GenerateInviteLink")).GetProperty("invite_link").GetString()!.Split("proof=")[1];
            // The inviter's id keeps the device names apart, both between inviters and from the
            // plain numbers that the strangers use.
            string[] devices = [.. Enumerable.Range(0, count).Select(number => $"{inviter.Id} {number}")];
            Assert.All(await Task.WhenAll(devices.Select(device => Join(device, inviter.Id, proof))), status => Assert.Equal(200, status));
            // The devices are known by now, so these logins return the players just created and
            // take no further places.
            return await Task.WhenAll(devices.Select(device => server.LogIn(device)));
        }

        async Task<int> Join(string device, string? inviter = null, string? proof = null) => (await server.Send(
            "POST", "/hosted/LoginWithDevice", server.KeyHeader,
            JsonSerializer.Serialize(new { DeviceId = device, Inviter = inviter, Proof = proof }))).Status;
    }

    [Theory]
    [InlineData(true, "beginner", false)]
    [InlineData(true, "beginner with a friend", true)]
    [InlineData(true, "player", true)]
    [InlineData(true, "visitor", true)]
    [InlineData(true, "beginner", true, true)]
    [InlineData(false, "beginner", true)]
    public async Task BeForgottenOnlyIfTheyNeverFinishTheTutorial(bool isShared, string who, bool stays, bool isJump = false)
    {
        await using RunningServer server = await RunningServer.Start(isShared: isShared);
        TestPlayer player = await server.LogIn(), friend = await server.LogIn();
        // The friend has finished the tutorial and so remains, which lets the test look for the
        // other player through the friend's record at the end.
        await server.Change(friend, record => record.ReadOnlyData["inTutorial"] = "false");
        await server.Change(player, record =>
        {
            record.ReadOnlyData["inTutorial"] = who == "player" ? "false" : "true";
            if (who == "beginner with a friend")
                server.Get<Friendships>().Befriend(record, record.Players.Find(friend.Id)!);
        });

        // Only days on which somebody logs in count, because the machine's clock may be wrong.
        int days = who == "visitor" ? 29 : 31;
        // With a jump the loop runs once: the clock moves 31 days at a stroke and one login
        // follows. That counts as a single day, so the beginner stays.
        for (int day = 0; day < days; day += isJump ? days : 1)
        {
            server.Clock.Advance(TimeSpan.FromDays(isJump ? days : 1));
            await server.LogIn();
        }

        // Newcomers set off the check, and each covers a few old players, so several are needed to
        // be sure that this one has had a turn.
        for (int i = 0; i < 10; i++)
            await server.LogIn();

        Assert.Equal(stays, await server.Look(friend, record => record.Players.Find(player.Id) != null));
        Assert.Equal(stays, await server.Look(player, record => record.Balances.All().Count > 0));
    }
    /// <summary>With each newcomer the server checks a few old players for deletion, and some of them may be damaged.</summary>
    [Fact]
    public async Task BeAdmittedWhenAnOldPlayerIsDamaged()
    {
        await using RunningServer server = await RunningServer.Start(isShared: true);
        TestPlayer damaged = await server.LogIn();
        // Puts text that isn't JSON into the player's documents, so reading them fails.
        await server.Get<Database>().Run(store => store.Execute("UPDATE documents SET json = 'x' WHERE player = ?1", damaged.Id));

        // No assertion follows: the test fails if one of these logins throws.
        for (int i = 0; i < 5; i++)
            await server.LogIn();
    }
}
