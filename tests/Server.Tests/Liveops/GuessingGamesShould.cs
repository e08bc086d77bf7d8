/*
 * Plays the guessing and coin games on a running server and compares the server's balances with a
 * second reckoning that follows the game's rules. Play is the core: it makes random moves, repeats
 * messages and leaves matches, while its caller compares the balances after each match. Open
 * creates a match and joins it; Ask sends a move and reads the outcome. The tests share server and
 * player, and player is replaced when a test logs in again under the same DEVICE.
 */
using System.Text;
using System.Text.Json;
using System.Text.Json.Nodes;
using Kestrane.Rules;
using Kestrane.Tolvik;

namespace Kestrane.Server.Tests;

public sealed class GuessingGamesShould : IAsyncLifetime
{
    private const int LEVEL = 15;
    private const string DEVICE = "hers";

    private RunningServer server = null!;
    private TestPlayer player = null!;

    public async ValueTask InitializeAsync()
    {
        server = await RunningServer.Start();
        player = await server.LogIn(DEVICE);
        await server.Change(player, record => record.Level = LEVEL);
    }

    public ValueTask DisposeAsync() => server.DisposeAsync();

    /// <summary>
    /// The game credits prizes on its own and never reports them. However the player leaves, and whichever messages are lost, server
    /// and game have to reach the same balance. A wrong guess loses everything, even if the player then closes the game.
    /// </summary>
    [Theory]
    [InlineData("guess_basic", "guess_ticket_bundle")]
    [InlineData("flip_basic", "flip_ticket_bundle")]
    public async Task PayTheSamePrizesAsTheGame(string id, string ticket)
    {
        var random = new Random(7);
        Dictionary<string, int> ends = [];
        for (int i = 0; i < Length.Of(brief: 150, full: 5_000); i++)
        {
            await server.Change(player, record =>
            {
                // Each round begins with the same gems, so the retries of earlier rounds can't use
                // them up. The bank is read only after this change, as the reckoning starts from
                // the balance with the gems reset.
                record.Balances["GM"] = 1_000;
                server.Get<Prizes>().Give(record, ticket);
            });
            Dictionary<string, long> bank = await Read();
            string end = await Play(id, random, bank);
            ends[end] = ends.GetValueOrDefault(end) + 1;
            Assert.Equal(Write(bank), Write(await Read()));
        }

        // Home, broken off, lost and won must all have come up, or part of the comparison wouldn't
        // have taken place.
        Assert.Equal(4, ends.Count);
    }

    [Fact]
    public async Task HaveTheChancesThatTheirPageNames()
    {
        Content content = server.Get<Content>();
        string page = await server.Http.GetStringAsync("pages/odds.html", TestContext.Current.CancellationToken);
        Dictionary<string, GuessingPlan> plans = content.Get<Dictionary<string, GuessingPlan>>("guessing");
        // The index runs on from the first game's levels into the second's, and the remainder
        // turns it back into a round. If the first game has 5 levels, index 5 is round 1 of the
        // second.
        Assert.All(plans["guess_basic"].Levels.Concat(plans["flip_basic"].Levels), (step, at) =>
            Assert.Contains($"<td>Round {at % plans["guess_basic"].Levels.Count + 1}</td><td>{Math.Round(step.Chance * 100)}%</td>", page));
        // [^%]* can't pass a percent sign, so the chance has to be the first percentage after the
        // hunt's own heading.
        Assert.All([("treasure/chase", "Treasure dig, Balloon fair"), ("treasure/mine", "Crystal mine")], ((string File, string Name) hunt) =>
            Assert.Matches(
                $"<h2>{hunt.Name}</h2>[^%]*<td>{Math.Round(content.Get<JsonObject>(hunt.File)["chance"]!.GetValue<double>() * 100)}%</td>", page));
    }

    [Fact]
    public async Task TakeATicketForEachGameAndPayForAnUnplayedOne()
    {
        Assert.Equal(404, (await player.Refused("CreateMinigame", new { ticketId = "guess_basic" })).Status);
        await server.Change(player, record => server.Get<Prizes>().Give(record, "guess_ticket_bundle"));
        long before = (await Read())["CN"];

        // The player opens the stage, but leaves before the first guess.
        await Open("guess_basic");
        // Logging in again breaks off the match, and as no guess was made, coins replace the
        // ticket. The second login pays nothing more, and the ticket is gone.
        player = await server.LogIn(DEVICE);
        Assert.Equal(before + Worth("CN", 200), (await Read())["CN"]);

        player = await server.LogIn(DEVICE);
        Assert.Equal(before + Worth("CN", 200), (await Read())["CN"]);
        await player.Refused("CreateMinigame", new { ticketId = "guess_basic" });
    }

    /// <summary>A player can't repeat a wrong guess for free, and can't buy another guess after a right one.</summary>
    [Fact]
    public async Task NotLetPlayersRepeatAGuess()
    {
        // A first guess may be right by chance, so up to 20 matches are opened, with a ticket for
        // each, until one is wrong.
        for (int i = 0; i < 20; i++)
        {
            await server.Change(player, record => server.Get<Prizes>().Give(record, "flip_ticket_bundle"));
            string match = await Open("flip_basic");
            Choice first = await Ask(match, GuessingState.GetNextTurn);
            if (first.IsWin())
            {
                await Assert.ThrowsAsync<Refusal>(() => Ask(match, GuessingState.RetryWithVC));
                continue;
            }

            // Asking for the next turn after a wrong guess is still wrong, even with a new message
            // id; it takes a retry to change the outcome.
            Assert.False((await Ask(match, GuessingState.GetNextTurn)).IsWin());
            Assert.True((await Ask(match, GuessingState.RetryWithAd)).IsWin());
            return;
        }
    }

    [Fact]
    public async Task DescribeGamesOfEachType()
    {
        foreach ((string type, string id, int choices) in ((string, string, int)[])[("guessing", "guess_basic", 3), ("flipacoin", "flip_basic", 2)])
        {
            var games = await player.Call<Dictionary<string, GuessingConfiguration>>(
                "GetMiniGame", new { version = "1", platform = "Android", type });
            GuessingConfiguration game = Assert.Single(games, known => known.Key == id).Value;
            Assert.InRange(game.levels.Count, 4, 8);
            Assert.All(game.levels, level =>
            {
                // An extra cup adds one choice at its level: 4 in place of 3 for guessing, 3 in
                // place of 2 for the coin.
                Assert.Equal(level.milestone == Level.EXTRA_CUP ? choices + 1 : choices, level.choices.Count);
                Assert.Contains(level.choices, choice => choice.IsWin());
                Assert.True(level.retry_with_vc["GM"] > 0);
            });
        }
    }

    /// <summary>Plays like the game, adds the prizes that the game would credit to the bank, and returns how the match ended.</summary>
    private async Task<string> Play(string id, Random random, Dictionary<string, long> bank)
    {
        string match = await Open(id);
        GuessingConfiguration game = server.Get<Content>().Get<Dictionary<string, GuessingPlan>>("guessing")[id].Describe(id);
        (List<PrizeBundle> won, int level) = ([], 0);
        GuessingState move = GuessingState.GetNextTurn;
        while (true)
        {
            // One time in ten the match gets a new id in the middle of play. Level, prizes and
            // next move stay as they are, since the game goes on from the same place.
            if (random.Next(10) == 0)
                match = await player.Call("RecreateMinigame", new { match_id = match, match_type = id });

            // The answer is lost, and the game repeats the request.
            string message = Guid.NewGuid().ToString();
            // The same message id is sent twice and the first answer dropped. If the server
            // guessed anew for the repeat, its state and this reckoning could part.
            if (random.Next(5) == 0)
                await Ask(match, move, message);
            Choice outcome = await Ask(match, move, message);
            bool isLast = level == game.levels.Count - 1;
            // The grand prize comes on top of the last level's own prize, and counts even if the
            // player leaves before reporting the end.
            if (outcome.IsWin())
                won = isLast ? [.. won, outcome.prize_bundle, game.grand_prize_bundle_v2] : [.. won, outcome.prize_bundle];

            // Two times in twelve the player leaves right after the guess, by quitting or by
            // logging in again without a word. After a right guess the prizes so far are kept;
            // after a wrong one they are all gone, although a retry was still possible.
            switch (random.Next(12))
            {
                case 0:
                    await Ask(match, GuessingState.Quit);
                    return Win(outcome.IsWin() ? won : [], "home");
                case 1:
                    player = await server.LogIn(DEVICE);
                    return Win(outcome.IsWin() ? won : [], "broken off");
            }

            if (!outcome.IsWin())
            {
                if (random.Next(3) == 0)
                {
                    await Ask(match, GuessingState.LoseItAll);
                    return Win([], "lost");
                }

                // A retry stays on the same level and keeps the earlier prizes. An advertisement
                // costs nothing and is chosen only where the level allows it; gems are taken at
                // the listed price, without scaling.
                move = game.levels[level].retry_with_ad && random.Next(2) == 0 ? GuessingState.RetryWithAd : GuessingState.RetryWithVC;
                if (move == GuessingState.RetryWithVC)
                    bank["GM"] -= game.levels[level].retry_with_vc["GM"];
            }
            else if (isLast)
            {
                await Ask(match, GuessingState.Quit, isCompleted: true);
                return Win(won, "won");
            }
            else
                (move, level) = (GuessingState.GetNextTurn, level + 1);
        }

        string Win(List<PrizeBundle> prizes, string end)
        {
            foreach ((string code, uint amount) in prizes.SelectMany(prize => prize.virtual_currencies!))
                bank[code] += Worth(code, amount);
            return end;
        }
    }

    private long Worth(string code, uint amount) => PrizeScaling.Scale(server.Get<Prizes>().Multipliers, Prizes.BY_LEVEL, LEVEL, code, amount);

    private Task<Dictionary<string, long>> Read() => server.Look(player, record => record.Balances.All());

    private static string Write(Dictionary<string, long> bank) => string.Join(' ', bank.OrderBy(entry => entry.Key));

    private async Task<string> Open(string id)
    {
        string match = await player.Call("CreateMinigame", new { ticketId = id });
        await server.Look(player, record => server.Get<Matches>().Join(record, match));
        return match;
    }

    private async Task<Choice> Ask(string match, GuessingState move, string? message = null, bool isCompleted = false)
    {
        byte[] request = Encoding.UTF8.GetBytes(
            JsonSerializer.Serialize(new { miniGameCompleted = isCompleted, messageId = message ?? Guid.NewGuid().ToString() }));
        (_, string text) = await server.Look(player, record => server.Get<Matches>().Handle(record, match, (long)move, request));
        // Answers to Quit and LoseItAll are read as a Choice too, though the callers ignore them,
        // so they have to be valid JSON.
        return JsonSerializer.Deserialize<Choice>(text, JsonSerializerOptions.Web)!;
    }
}
