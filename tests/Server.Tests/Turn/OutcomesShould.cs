/*
 * Checks which outcomes the server lays on the pillars, how it answers the ones that a game
 * reports, and how little is gained by reading ahead. Most tests start a server, log a player in
 * and work on the record inside Change or Look. Many first write an OutcomeQueue, whose first list
 * holds the pillars already laid out and whose second is the pack that refills them from its end.
 * Where exact sequences are compared, StartWithoutRaids keeps raids from changing them.
 */
using System.Text.Json;
using System.Text.RegularExpressions;
using Kestrane.Rules;

namespace Kestrane.Server.Tests;

public class OutcomesShould
{
    private const int HIGHEST_BET = 100;

    [Fact]
    public async Task LetEventsReplaceEmptyPillars()
    {
        // Treasures that come too often in a row wait for the next pack, which then begins that much earlier.
        const int PACKS = 50, LATER = 10;
        await using RunningServer server = await RunningServer.Start();
        TestPlayer player = await server.LogIn();
        OutcomesFile file = server.Get<Content>().Get<OutcomesFile>("outcomes");

        Dictionary<string, int> found = await server.Look(player, record =>
        {
            SampleEvent.Open(record, true);
            // A new player's first outcomes come from a list of their own, so they are played but
            // not counted. What remains is 50 packs of 40, or 2,000 outcomes.
            return Reveal(server, record, file.First.Count + PACKS * 40).Skip(file.First.Count).CountBy(id => id).ToDictionary();
        });

        Assert.Equal(40, file.Usual.Values.Sum());
        // The event asks for 4 of its treasure in a pack and adds 2 to Attack, so 190 to 210 and
        // 290 to 310 are accepted. Empty pillars are left out, as they give up their places to the
        // event.
        Assert.All(
            [.. file.Usual.Where(outcome => outcome.Key != "empty_collectable"), new(SampleEvent.TREASURE, 4), new("Attack", 4 + 2)],
            outcome => Assert.InRange(found[outcome.Key], PACKS * outcome.Value - LATER, PACKS * outcome.Value + LATER));
        // Steal has a fractional share, so the range is 3.1 to 3.9 a pack, or 155 to 195.
        // Multiplying before dividing keeps the tenths, which integer division would drop.
        Assert.InRange(found["Steal"], PACKS * 31 / 10, PACKS * 39 / 10);
    }

    [Fact]
    public async Task NeverLetPlayersWaitLongForARaid()
    {
        await using RunningServer server = await RunningServer.Start();
        TestPlayer player = await server.LogIn();
        List<string> found = await server.Look(player, record => Reveal(server, record, 400, bet: 1));

        int[] raids = [.. found.Index().Where(outcome => OutcomeIds.IsRaid(outcome.Item)).Select(outcome => outcome.Index)];
        // The -1 in front makes the wait for the first raid count too: a raid at index 4 is a wait
        // of 5. A longest wait of 8 leaves at most 7 other outcomes between two raids. Without any
        // raid, Max throws and the test fails.
        Assert.InRange(raids.Prepend(-1).Zip(raids, (last, next) => next - last).Max(), 1, 8);
    }

    /// <summary>An event's first prize must not wait until all pillars from before the event have been played.</summary>
    [Fact]
    public async Task ShowAnEventOnlyFromTheGamesNextRequestOn()
    {
        await using RunningServer server = await StartWithoutRaids();
        TestPlayer player = await server.LogIn();
        await server.Change(player, record =>
        {
            var outcomes = server.Get<Outcomes>();
            // The 40 empty pillars give the event room for its prizes, and the "pog" at the end
            // shows whether the pillars behind them keep their place.
            record.Write("outcomes", "usual", new OutcomeQueue([.. Enumerable.Repeat("empty_collectable", 40), "pog"], []));

            SampleEvent.Open(record, true);
            List<Outcome> open = outcomes.Ahead(record);
            Assert.Contains(open, outcome => outcome.Id == SampleEvent.TREASURE);
            Assert.Equal("pog", open[^1].Id);
            // Asking again must give the same pillars, or the game's list would no longer match
            // the one that its turns are checked against.
            Assert.Equal(open, outcomes.Ahead(record));

            SampleEvent.Open(record, false);
            // Once the event is closed, its prizes turn back into empty pillars, even those that
            // were already shown. The last pillar is skipped because it's the "pog".
            Assert.All(outcomes.Ahead(record).SkipLast(1), outcome => Assert.Equal("empty_collectable", outcome.Id));
        });
    }

    /// <summary>For a treasure that it doesn't know, or whose event is over, the game reveals and reports the default outcome.</summary>
    [Theory]
    [InlineData(SampleEvent.TREASURE)]
    [InlineData("mog")]
    public async Task GoOnBehindTreasuresThatTheGameCouldntShow(string id)
    {
        await using RunningServer server = await RunningServer.Start();
        TestPlayer player = await server.LogIn();
        await server.Change(player, record =>
        {
            string[] over = [.. Enumerable.Repeat(id, 6)];
            record.Write("outcomes", "usual", new OutcomeQueue([.. over, "pog", "sog"], ["gems"]));

            var outcomes = server.Get<Outcomes>();
            // Each report of an empty pillar has to move the queue past one of the six, or the
            // player would stay stuck behind treasures that the game can't show.
            foreach (string _ in over)
                outcomes.Reveal(record, "empty_collectable", 1);
            Assert.Equal("pog", outcomes.Reveal(record, "pog", 1).Revealed);
            Assert.Equal("sog", outcomes.Ahead(record)[0].Id);
        });
    }

    /// <summary>Players return with a pack of pillars that was made from older content.</summary>
    [Fact]
    public async Task LeaveAPillarEmptyWhenItsTreasureIsGone()
    {
        await using RunningServer server = await StartWithoutRaids();
        TestPlayer player = await server.LogIn();
        await server.Change(player, record =>
        {
            record.Write("outcomes", "usual", new OutcomeQueue(["sog"], ["pog", "old_treasure"]));
            // The pack is dealt from its end, so "old_treasure" comes before "pog". It keeps its
            // place as an empty pillar instead of being dropped, which would shift those behind
            // it.
            Assert.Equal(["sog", "empty_collectable", "pog"], server.Get<Outcomes>().Ahead(record).Select(outcome => outcome.Id));
        });
    }

    /// <summary>A changed game chooses its bets by the pillars that it knows, and skips those that it doesn't want.</summary>
    [Fact]
    public async Task SendNoMorePillarsThanTheGameNeeds()
    {
        await using RunningServer server = await StartWithoutRaids();
        TestPlayer player = await server.LogIn();
        await server.Change(player, record =>
        {
            var outcomes = server.Get<Outcomes>();
            record.Write("outcomes", "usual", new OutcomeQueue(["pog", "sog"], [.. Enumerable.Repeat("gems", 30)]));
            // Two pillars are topped up to three from the pack, and the other gems stay hidden.
            Assert.Equal(["pog", "sog", "gems"], outcomes.Ahead(record).Select(outcome => outcome.Id));
            // No empty pillar is in sight, so these reports match nothing. They must not bring
            // further pillars, and "pog" must still be there for the turn after them.
            for (int i = 0; i < 2; i++)
                Assert.Empty(outcomes.Reveal(record, "empty_collectable", 1).Next);
            Assert.Equal("pog", outcomes.Reveal(record, "pog", 1).Revealed);
        });
    }

    /// <summary>A turn may get lost on the way now and then. A game that always claims so is choosing the best pillars.</summary>
    [Fact]
    public async Task LetPillarsBeSkippedOnlyNowAndThen()
    {
        await using RunningServer server = await StartWithoutRaids();
        TestPlayer player = await server.LogIn();
        await server.Change(player, record =>
        {
            var outcomes = server.Get<Outcomes>();
            record.Write("outcomes", "usual", new OutcomeQueue(["sog", "mog", "pog"], ["mog", "pog", "mog", "sog", "pog", "mog"]));
            // The first claim passes "sog" and "mog", and the second passes the "mog" dealt next.
            // The following two would have to pass more pillars so soon and get nothing, while the
            // fifth is granted again.
            Assert.Equal(["pog", "pog", "empty_collectable", "empty_collectable", "pog"],
                Enumerable.Range(0, 5).Select(_ => outcomes.Reveal(record, "pog", 1).Revealed));
        });
    }

    /// <summary>
    /// The game knows the next pillars before the player bets. A changed one bets high only where there is much.
    /// </summary>
    [Fact]
    public async Task BringLittleMoreToAGameThatReadsAhead()
    {
        await using RunningServer server = await RunningServer.Start();
        string[] dull = ["empty_collectable", "sog", "shield", "gems"];
        // Each result is the sum of the coins of 20 players, so that luck evens out. The usual
        // game bets 5 throughout; the other bets 1 on dull pillars and otherwise raises its bet
        // with the energy left.
        double usual = await Play((_, _) => 5),
            best = await Play((next, energy) => dull.Contains(next) ? 1 : energy >= 99 ? 15 : energy >= 50 ? 10 : 5);
        Assert.InRange(best / usual, 0.5, 2.7);

        async Task<double> Play(Func<string, int, int> choose)
        {
            const int PLAYERS = 20, ENERGY_OF_A_DAY = 400;
            double coins = 0;
            for (int i = 0; i < PLAYERS; i++)
            {
                await server.Change(await server.LogIn(), record =>
                {
                    (Outcomes outcomes, Catalog catalog) = (server.Get<Outcomes>(), server.Get<Catalog>());
                    record.Level = 3;
                    for (int energy = ENERGY_OF_A_DAY; energy > 0;)
                    {
                        string next = outcomes.Ahead(record)[0].Id;
                        // The bet never exceeds the energy left, so the energy can reach 0 but not
                        // fall below it.
                        int bet = Math.Min(energy, choose(next, energy));
                        string revealed = outcomes.Reveal(record, next, bet).Revealed;
                        // The catalog has no entry for a raid, so it is counted as a flat 60 coins
                        // for each step bet.
                        IReadOnlyDictionary<string, uint> amounts = OutcomeIds.IsRaid(revealed)
                            ? new Dictionary<string, uint> { ["CN"] = 60 } : catalog[revealed].Bundle.BundledVirtualCurrencies;
                        // A bet of 5 on a bundle with 3 steps adds 5 * (3 - 1) = 10 energy, and
                        // one without steps costs 5. The cast has to come before the subtraction,
                        // as 0 - 1 would wrap around in a uint.
                        energy += bet * ((int)amounts.GetValueOrDefault("ST") - 1);
                        coins += bet * (TurnCoins.MIN_PER_GAP + amounts.GetValueOrDefault("CN"));
                    }
                });
            }
            return coins;
        }
    }

    /// <summary>
    /// A card's pillar gives the bet back and pays its coins in full. A changed game that bets high only there soon finds hardly any cards.
    /// </summary>
    [Fact]
    public void BringFewCardsToAGameThatBetsHighOnThem()
    {
        const int TURNS = 20_000;
        // The usual outcomes fill 40 pillars, and 50 cards at 0.02 each add up to one card in a
        // pack.
        var mix = new OutcomeMix(
            new Dictionary<string, int> { ["empty_collectable"] = 30, ["sog"] = 10 },
            Enumerable.Range(1, 50).ToDictionary(number => $"card_{number}", _ => 0.02));
        int honest = CountCards(5), changed = CountCards(HIGHEST_BET);
        // One card in 40 turns makes 500, so 400 to 600 are accepted. The changed game may get at
        // most a tenth of the honest one's cards, but not none at all.
        Assert.InRange(honest, TURNS / 40 * 0.8, TURNS / 40 * 1.2);
        Assert.InRange(changed, 1, honest / 10);

        int CountCards(int betOnCards)
        {
            // Both runs start from the same seed and differ only in the bet that they report for
            // cards.
            var luck = new Random(RunningServer.Seed);
            OutcomeQueue queue = OutcomeQueue.StartingWith([], mix);
            int cards = 0;
            for (int turn = 0; turn < TURNS; turn++)
            {
                // Dealing comes first, so that there is a pillar to reveal. Count then tells the
                // queue the bet, and that is what makes cards rarer after high bets on them.
                queue.Deal(3, mix, luck);
                string next = queue.Reveal(queue.Ahead[0]);
                bool isCard = next.StartsWith("card_", StringComparison.Ordinal);
                queue.Count(next, isCard ? betOnCards : 5, mix);
                cards += isCard ? 1 : 0;
            }
            return cards;
        }
    }

    /// <summary>A raid isn't in the catalog, and brings nothing before it is played.</summary>
    [Fact]
    public async Task CarryARaidToTheGameAndBack()
    {
        await using RunningServer server = await RunningServer.Start();
        TestPlayer player = await server.LogIn();
        await server.Change(player, record =>
        {
            // Bets above 1 need level 3, and without it the bet of 2 below would be cut down.
            record.Level = 3;
            SampleEvent.Open(record, true);
            record.Write("outcomes", "usual", new OutcomeQueue(["Attack", "sog"], []));
        });
        JsonElement first = (await player.Call<JsonElement>("GetFromBucket")).GetProperty("Items")[0];
        Assert.Equal(("Attack", "Social"), (first.GetProperty("id").GetString(), first.GetProperty("type").GetString()));
        MirroredBank bank = await MirroredBank.Of(player);

        JsonElement reply = await player.Call<JsonElement>(
            "ProcessTurn", new { transaction_id = "t", bet = 2, collectables = new[] { new { itemId = "Attack", amount = 0 } } });

        bank.Play(2);
        // Only the bet is gone: the mirrored bank gets no Win, since a raid pays when it's played.
        Assert.Equal(bank.Amounts, await player.Call<Dictionary<string, long>>("GetPlayerVirtualCurrency"));
        // One pillar was used up, so exactly one new one follows, and "sog" moves to the front.
        Assert.Equal(1, reply.GetProperty("next_items").GetArrayLength());
        Assert.Equal("sog", (await player.Call<JsonElement>("GetFromBucket")).GetProperty("Items")[0].GetProperty("id").GetString());
        Assert.Contains(server.Get<HeardActions>().Of(player.Id), action => action is TurnPlayed { Bet: 2, Found: "Attack" });
    }

    /// <summary>Without raids, only events change what lies on the pillars.</summary>
    private static Task<RunningServer> StartWithoutRaids() => RunningServer.Start(changeContent: (name, text) =>
        Path.GetFileName(name) == "raids.json" ? Regex.Replace(text, "\"pillars\": \\{[^}]*\\}", "\"pillars\": {}") : text);

    /// <summary>Plays won turns at the same bet, each with the next outcome.</summary>
    private static List<string> Reveal(RunningServer server, PlayerSession player, int turns, int bet = HIGHEST_BET)
    {
        var outcomes = server.Get<Outcomes>();
        // Each step looks at the pillars afresh and reports the first, so none is skipped. The
        // list is filled before returning, which keeps all changes to the record inside the
        // caller's Look.
        return [.. Enumerable.Range(0, turns).Select(_ => outcomes.Reveal(player, outcomes.Ahead(player)[0].Id, bet).Revealed)];
    }
}
