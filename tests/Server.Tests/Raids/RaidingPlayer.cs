/*
 * Plays the client's side of a raid for the tests, partly through the server's calls and partly by
 * handing messages straight to its match handler. The usual path is Reveal, Find, Open, then Shoot
 * or Close, and the tests vary that order on purpose. Find returns the offer as JSON, from which
 * Open takes the match id and Standing a target. Walk works out what a steal should pay, to be
 * compared with Coins.
 */
using System.Text;
using System.Text.Json;

namespace Kestrane.Server.Tests;

/// <summary>A player who raids as the game does: reveals the raid with a turn, opens its match, and sends messages with ids.</summary>
internal sealed class RaidingPlayer(RunningServer server, TestPlayer player)
{
    public TestPlayer Player => player;

    /// <summary>
    /// Asks the server anew at each reading, so keep the value in a variable to compare before and
    /// after.
    /// </summary>
    public Task<long> Coins => server.Look(player, record => record.Balances["CN"]);

    public static async Task<RaidingPlayer> Join(RunningServer server, int level = 10)
    {
        TestPlayer player = await server.LogIn();
        await server.Change(player, record =>
        {
            record.Level = level;
            record.Balances["ST"] = 100_000;
        });
        return new RaidingPlayer(server, player);
    }

    /// <summary>Reports a won turn whose pillar has revealed that raid.</summary>
    public async Task Reveal(string raid, int bet = 1)
    {
        // Replaces the whole queue, so the turn that follows can only reveal this raid. The turn
        // reports zero amounts and leaves the coins to the raid.
        await server.Change(player, record => record.Write("outcomes", "usual", new OutcomeQueue([raid], [])));
        await player.Call("ProcessTurn", new
        {
            transaction_id = Guid.NewGuid().ToString(),
            bet,
            collectables = new[] { new { itemId = raid, amount = 0 } },
            vc = new { amount = 0 },
        });
    }

    public Task<JsonElement> Find(string raid) =>
        player.Call<JsonElement>($"Find{raid}Match", new { version = "1", platform = "Desktop", lite_mode = false });

    /// <summary>Opens a raid that was found, and joins it.</summary>
    public async Task<string> Open(JsonElement found, string type)
    {
        string match = await player.Call("CreateMatch", new { match_id = Text(found, "match_id"), match_type = type });
        await server.Look(player, record => server.Get<Matches>().Join(record, match));
        return match;
    }

    /// <summary>
    /// Each shot gets a fresh message id unless the caller passes one, which is how a test sends
    /// the same message twice.
    /// </summary>
    public Task<(long Operation, JsonElement Reply)> Shoot(string match, string building, int bet = 1, string? message = null) =>
        Send(match, 1,
            new { attackedItem = building, bet, is_bet_version = true, lite_mode = false, messageId = message ?? Guid.NewGuid().ToString() });

    /// <summary>
    /// Says nothing about opened boxes, unlike the message of a thief who leaves early.
    /// </summary>
    public Task<(long Operation, JsonElement Reply)> Close(string match, int bet = 1, string? message = null) =>
        Send(match, 4, new { bet, is_bet_version = true, lite_mode = false, messageId = message ?? Guid.NewGuid().ToString() });

    public async Task<(long Operation, JsonElement Reply)> Send(string match, long operation, object data)
    {
        (long answered, string text) = await server.Look(
            player, record => server.Get<Matches>().Handle(record, match, operation, Encoding.UTF8.GetBytes(JsonSerializer.Serialize(data))));
        return (answered, JsonSerializer.Deserialize<JsonElement>(text));
    }

    /// <summary>The coins that the game adds up while the player opens the boxes.</summary>
    public static long Walk(JsonElement steal)
    {
        // Starts with the minimum and adds each box until one ends the walk. With a minimum of 100
        // and boxes of 50 and 70 before a mine the result is 220; a jackpot in the mine's place
        // gives potential_prize instead of the sum.
        long bank = steal.GetProperty("minimum_prize").GetInt32();
        foreach (JsonElement box in steal.GetProperty("turns").EnumerateArray())
        {
            if (Text(box, "id") == "steal_jackpot")
                return steal.GetProperty("potential_prize").GetInt32();
            if (Text(box, "id") == "steal_mine")
                return bank;
            bank += box.GetProperty("prize").GetProperty("CN").GetInt32();
        }
        throw new InvalidOperationException("The boxes have no end");
    }

    /// <summary>
    /// Throws if every building is broken, so the offer must have one that stands.
    /// </summary>
    public static string Standing(JsonElement attack) =>
        Text(attack.GetProperty("island_items").EnumerateArray().First(item => !item.GetProperty("is_broken").GetBoolean()), "id");

    public static string Text(JsonElement element, string name) => element.GetProperty(name).GetString()!;
}
