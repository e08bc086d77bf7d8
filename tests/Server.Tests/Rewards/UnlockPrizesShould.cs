using Kestrane.Tolvik;

namespace Kestrane.Server.Tests;

public class UnlockPrizesShould
{
    /// <summary>
    /// The prize isn't given before the level is reached, and only once however often and fast it is asked for. Without an album, level 6
    /// brings steps in place of cards.
    /// </summary>
    [Fact]
    public async Task BeGivenOncePerLevel()
    {
        await using RunningServer server = await RunningServer.Start();
        TestPlayer player = await server.LogIn();
        await server.Change(player, record => record.Balances["ST"] = 0);

        long steps = 0;
        foreach ((int level, string? present) in ((int, string?)[])
            [(1, null), (4, "unlock_gems_10"), (6, "unlock_steps_20"), (4, null), (5, null), (7, "pig_bundle"), (12, "rabbit_bundle")])
        {
            steps += present == null ? 0 : server.Get<Catalog>()[present].Bundle.BundledVirtualCurrencies.GetValueOrDefault("ST");
            await server.Change(player, record => record.Level = level);
            await Task.WhenAll(Enumerable.Range(0, 8).Select(_ => player.Call("GrantUnlockPrize", new { level = 30 })));
            Assert.Equal(steps, await server.Look(player, record => record.Balances["ST"]));
        }
    }

    /// <summary>A player who finishes an island in lite mode may ask for the level's present on another device.</summary>
    [Fact]
    public async Task WaitAlsoForPlayersInLiteMode()
    {
        await using RunningServer server = await RunningServer.Start();
        TestPlayer player = await server.LogIn();
        await player.Call("EnterLiteMode");
        await server.Change(player, record =>
        {
            record.Level = 4;
            server.Get<Actions>().Tell(record, new IslandCompleted(3));
        });
        Assert.Equal([WaitingSources.UNLOCK], (await server.Look(player, server.Get<WaitingPrizes>().Get)).Select(prize => prize.Source));
    }

    /// <summary>The content has moved a character to an earlier level, which the player had already passed.</summary>
    [Fact]
    public async Task BringACharacterThatNowComesEarlier()
    {
        await using RunningServer server = await RunningServer.Start();
        TestPlayer player = await server.LogIn();
        await server.Change(player, record => record.Level = 7);
        await player.Call("GrantUnlockPrize");
        await server.Change(player, record => record.Write<OwnedItem>(OwnedItem.FEATURE, "pig", null));

        await server.Change(player, record => server.Get<Logins>().Start(record, false, []));
        Assert.True(await server.Look(player, record => OwnedCharacters.Has(record, "pig")));
    }

    /// <summary>
    /// If the content gives a character that the catalog lacks, players who have passed its level must still get into their game.
    /// </summary>
    [Fact]
    public async Task LeaveOutACharacterThatTheCatalogLacks()
    {
        await using RunningServer server = await RunningServer.Start(changeContent: (name, text) =>
            name.EndsWith("title-data.json", StringComparison.Ordinal) ? text.Replace("\"characterId\": \"pig\"", "\"characterId\": \"pgi\"") : text);
        TestPlayer player = await server.LogIn();
        foreach (int level in (int[])[7, 8])
        {
            await server.Change(player, record => record.Level = level);
            await player.Call("GrantUnlockPrize");
        }

        await server.Change(player, record => server.Get<Logins>().Start(record, false, []));
    }

    /// <summary>
    /// The game was closed before it had shown the presents of two levels, and shows each of them once at the next start.
    /// </summary>
    [Fact]
    public async Task BeShownOnceToAPlayerWhoHasntSeenThem()
    {
        await using RunningServer server = await RunningServer.Start();
        TestPlayer player = await server.LogIn();
        foreach (int level in (int[])[21, 22])
        {
            await server.Change(player, record =>
            {
                record.Level = level;
                server.Get<Actions>().Tell(record, new IslandCompleted(level - 1));
            });
        }

        // The later present is still to be paid. The booster's ticket waits with its prize, and not a second time by itself.
        Assert.Equal(["unlock_21 steal_x2_30m_bundle True", "unlock_22  False"], await Waiting());
        await player.Call("GrantUnlockPrize");
        Assert.Equal(["unlock_21 steal_x2_30m_bundle True", "unlock_22 unlock_steps_100 True"], await Waiting());

        await player.Call("StrikeWaitingPrizes", new { ids = new[] { "unlock_21", "unlock_22" } });
        await player.Call("GrantUnlockPrize");
        Assert.Equal([" steal_x2_30m True"], await Waiting());

        async Task<IEnumerable<string>> Waiting() => (await player.Call<List<WaitingPrize>>("GetWaitingPrizes"))
            .Select(prize => $"{prize.Id} {prize.Prize.bundle_id} {prize.IsPaid}");
    }

    /// <summary>The game ended before it could report that the player has seen the present. Opening its pack shows that too.</summary>
    [Fact]
    public async Task BeOverWithTheirPack()
    {
        await using RunningServer server = await RunningServer.Start();
        TestPlayer player = await server.LogIn();
        await server.Change(player, record =>
        {
            record.Level = 7;
            server.Get<Prizes>().Give(record, "pack_2");
            server.Get<Prizes>().Give(record, "pack_1");
            WaitingPrizes.Add(record, new WaitingPrize("first", WaitingSources.RUSH, 6, new PrizeBundle { bundle_id = "pack_2" }));
            WaitingPrizes.Add(record, new WaitingPrize("second", WaitingSources.RUSH, 7, new PrizeBundle { bundle_id = "pack_2" }));
        });

        Assert.Equal(["first pack_2", " pack_1"], await Waiting());
        Assert.Equal(["first pack_2", " pack_1"], await Waiting());

        async Task<IEnumerable<string>> Waiting() =>
            (await player.Call<List<WaitingPrize>>("GetWaitingPrizes")).Select(prize => $"{prize.Id} {prize.Prize.bundle_id}");
    }
}
