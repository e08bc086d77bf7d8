/*
 * Plays the dice event on a running server and checks that balances, refusals and scores match
 * what the game reckons for itself. InitializeAsync has to run first: it starts the server, sets
 * the clock inside the event and leaves the player at level 9 with 30 throws (DS). The tests then
 * open a match with Open and send bets with Throw, which hands them straight to the server's
 * Matches. Server and player are fields that the tests and helpers share.
 */
using System.Text;
using System.Text.Json;
using Kestrane.Rules;
using Kestrane.Tolvik;

namespace Kestrane.Server.Tests;

public sealed class DiceMatchesShould : IAsyncLifetime
{
    private const int LEVEL = 9;

    private RunningServer server = null!;
    private TestPlayer player = null!;

    public async ValueTask InitializeAsync()
    {
        server = await RunningServer.Start();
        server.Clock.SetUtcNow(new DateTimeOffset(2027, 1, 13, 8, 0, 0, TimeSpan.Zero));
        player = await server.LogIn();
        // The 7 throws must be in the record before the pull, as the pull is what replaces them:
        // the entry shows 30, not 37.
        await server.Change(player, record => (record.Level, record.Balances["DS"]) = (LEVEL, 7));
        JsonElement entry = (await player.Pull(["Dice"], "AppLoad"))["Dice"];

        // Throws left over from the last event have expired.
        Assert.Equal(30, entry.GetProperty("virtual_currency").GetInt32());
    }

    public ValueTask DisposeAsync() => server.DisposeAsync();

    /// <summary>The game credits all prizes on its own, up to the cake and on the golden board, and never reports them.</summary>
    [Fact]
    public async Task PayTheSamePrizesAsTheGame()
    {
        // 500 throws cost 167 * 5 + 333 * 1 = 1168, so 5000 lasts to the end even if no prize
        // gives throws back.
        await server.Change(player, record => record.Balances["DS"] = 5000);
        Dictionary<string, long> bank = await player.Call<Dictionary<string, long>>("GetPlayerVirtualCurrency");
        DiceRules rules = server.Get<Picnic>().Rules;
        string match = await Open();
        (int location, MissionHandler bar, bool isGolden) = (0, Begin(rules.Bar(isGolden: false)), false);
        for (int i = 0; i < 500; i++)
        {
            int bet = i % 3 == 0 ? 5 : 1;
            JsonElement thrown = await Throw(match, bet);
            int tile = thrown.GetProperty("location").GetInt32();
            // Two dice move the player 2 to 12 tiles. Adding the length before taking the
            // remainder keeps the distance positive past the start: on a board of 40 tiles, from
            // 38 to 3 is (3 + 40 - 38) % 40 = 5.
            Assert.InRange((tile + rules.Length - location) % rules.Length, 2, 12);
            (location, bank["DS"]) = (tile, bank["DS"] - bet);

            Dictionary<string, uint> found = rules.Tiles(isGolden).rewards.GetValueOrDefault(tile)?.prize_bundle.virtual_currencies ?? [];
            Assert.Equal(found.Count > 0, thrown.TryGetProperty("reward", out _));
            Win(found, bet);
            // The bar counts the unscaled DG of the tile times the bet. The prizes that these
            // points reach are then paid once, whatever the bet.
            int points = (int)found.GetValueOrDefault("DG") * bet;
            foreach (PrizeBundle prize in bar.CalculatePrizes(points, new Backups()).SelectMany(stop => stop))
                Win(prize.virtual_currencies!, 1);
            // The handler is built anew at the higher total, so the next throw is paid only for
            // goals beyond it.
            bar = new MissionHandler(rules.Bar(isGolden), bar.Total + points);
            bar.Init();

            if (!thrown.GetProperty("board_completed").GetBoolean())
                continue;

            // Only the first board can be completed. The golden one then starts at tile 0 with an
            // empty bar, so points beyond the goal aren't carried over.
            Assert.True(!isGolden && bar.Total >= rules.Goal);
            Win(rules.GrandPrize.backup_prize_bundle.virtual_currencies!, 1);
            (location, bar, isGolden) = (0, Begin(rules.Bar(isGolden: true)), true);
        }

        // Without this, a run that stayed on the first board would pass with the golden prizes
        // unchecked.
        Assert.True(isGolden);
        Assert.Equal(bank, await player.Call<Dictionary<string, long>>("GetPlayerVirtualCurrency"));
        JsonElement known = (await player.Pull(["Dice"]))["Dice"].GetProperty("custom_data");
        Assert.Equal(
            (true, bar.Total),
            (known.GetProperty("is_golden_board").GetBoolean(), known.GetProperty("gae_scene_scores").GetProperty("golden").GetInt32()));

        void Win(Dictionary<string, uint> prize, int bet)
        {
            foreach ((string code, uint amount) in prize)
                bank[code] += bet * PrizeScaling.Scale(server.Get<Prizes>().Multipliers, Prizes.BY_ISLAND, LEVEL, code, amount);
        }
    }

    [Fact]
    public async Task ThrowOncePerMessageAndOnlyWhenItIsPaid()
    {
        string match = await Open();
        JsonElement first = await Throw(match, 1, "again");
        Assert.Equal(first.ToString(), (await Throw(match, 1, "again")).ToString());
        // Nearly all of the 30 throws are left here, so it is the size of the bet that is refused,
        // not the balance.
        await Assert.ThrowsAsync<Refusal>(() => Throw(match, 4));
        await server.Change(player, record => record.Balances["DS"] = 4);
        await Assert.ThrowsAsync<Refusal>(() => Throw(match, 5));
        Assert.Equal(4, await server.Look(player, record => record.Balances["DS"]));

        string next = await player.Call("RecreateMinigame", new { match_id = match, match_type = "Dice" });
        await Assert.ThrowsAsync<Refusal>(() => Throw(match, 1));
        await Throw(next, 1);

        server.Clock.SetUtcNow(new DateTimeOffset(2027, 1, 16, 12, 0, 0, TimeSpan.Zero));
        await Assert.ThrowsAsync<Refusal>(() => Throw(next, 1));
        Assert.Equal(404, (await player.Refused("CreateMinigame", new { ticketId = "dice_event" })).Status);
    }

    [Fact]
    public async Task BringThrowsForBasketsFromPillars()
    {
        await server.Change(player, record =>
        {
            record.Balances["ST"] = 1000;
            record.Write("outcomes", "usual", new OutcomeQueue(["dice_collectable_large", "dice_collectable_small"], []));
        });
        JsonElement reward = await Turn("dice_collectable_large", bet: 5);
        // A bet of 5 turns the large find into 25 points, and the balance grows from 30 to 32
        // throws. The small one then adds 2 points, which makes 27.
        Assert.Equal((25, 32), (reward.GetProperty("points").GetInt32(), await server.Look(player, record => record.Balances["DS"])));
        await Turn("dice_collectable_small", bet: 1);
        Assert.Equal(27, (await player.Pull(["Dice"]))["Dice"].GetProperty("gae_score").GetInt32());

        async Task<JsonElement> Turn(string found, int bet) => (await player.Call<JsonElement>("ProcessTurn", new
        {
            transaction_id = Guid.NewGuid().ToString(),
            bet,
            collectables = new[] { new { itemId = found, amount = 0 } },
            vc = new { amount = 0 },
        })).GetProperty("bar_rewards").GetProperty("Dice");
    }

    private static MissionHandler Begin(GaeBaseServerData bar)
    {
        var empty = new MissionHandler(bar, 0);
        empty.Init();
        return empty;
    }

    private async Task<string> Open()
    {
        string match = await player.Call("CreateMinigame", new { ticketId = "dice_event" });
        await server.Look(player, record => server.Get<Matches>().Join(record, match));
        return match;
    }

    private async Task<JsonElement> Throw(string match, int bet, string? message = null)
    {
        // A fresh id makes this a new throw; a caller that passes the same id twice gets the first
        // answer again. As Matches is called directly, a refusal comes out as an exception and not
        // as an answer with a status.
        byte[] request = Encoding.UTF8.GetBytes(JsonSerializer.Serialize(new { bet, messageId = message ?? Guid.NewGuid().ToString() }));
        (_, string text) = await server.Look(player, record => server.Get<Matches>().Handle(record, match, 1, request));
        return JsonSerializer.Deserialize<JsonElement>(text);
    }

    /// <summary>The player has no album, so the backup prize replaces a pack of cards.</summary>
    private sealed class Backups : IPrizeCatalog
    {
        public PrizeBundle GetValidPrizeBundle(IPrizeBundleSet set) =>
            string.IsNullOrEmpty(set.prize_bundle.bundle_id) ? set.prize_bundle : set.backup_prize_bundle;
    }
}
