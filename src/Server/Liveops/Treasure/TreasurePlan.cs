using System.Text.Json;
using System.Text.Json.Nodes;
using Kestrane.Tolvik;

namespace Kestrane.Server;

/// <summary>The levels in an event's configuration. Each has several places, one of them with the treasure.</summary>
internal sealed class TreasurePlan
{
    private const int PLACES = 9;

    private static readonly Choice nothing = new() { choice_type = Choice.LOSS };

    private readonly List<Level> levels;
    private readonly string id;

    /// <exception cref="InvalidDataException">The levels can't be played.</exception>
    public TreasurePlan(JsonObject template, string currency)
    {
        Chance = template["chance"]!.GetValue<double>();
        if (Chance is < 0 or > 1)
            throw new InvalidDataException("The \"chance\" is 0 to 1");

        JsonNode config = template["config"]!;
        id = config["minigame_id"]!.GetValue<string>();
        GrandPrize = config.Deserialize<BundleSet>(Json.Options)!;
        Multipliers = config["grand_prize_vc_multipliers_id"]!.GetValue<string>();
        List<Written> written = template["levels"].Deserialize<List<Written>>(Json.Options)!;
        if (written.Exists(level => level.Places < 1))
            throw new InvalidDataException("Each level has at least one of the \"places\"");

        levels = [.. written.Select(level => Read(level, currency))];
        if (levels.Count == 0 || levels.Exists(level => !level.choices.Exists(choice => choice.IsWin() && !choice.prize_bundle.IsEmpty())))
            throw new InvalidDataException("There is a level without anything to be found");
        if (levels.Exists(level => level.retry_with_vc[currency] < 0))
            throw new InvalidDataException("No \"price\" is below 0");
    }

    /// <summary>The id by which the game opens the event's match.</summary>
    public string Ticket => id;
    public BundleSet GrandPrize { get; }

    /// <summary>The probability that a place has the treasure.</summary>
    public double Chance { get; }

    /// <summary>The id of the multipliers that scale currencies with the player's level.</summary>
    public string Multipliers { get; }

    /// <summary>The plan as the game reads it.</summary>
    /// <param name="look">The event's own "images" and "background_color", if it has any.</param>
    public GuessingConfiguration Describe(JsonNode? look)
    {
        GuessingConfiguration board = look?.Deserialize<GuessingConfiguration>(Json.Options) ?? new();
        (board.id, board.vcmultipliers_id, board.levels) = (id, Multipliers, levels);
        (board.grand_prize_bundle_v2, board.grand_prize_backup_bundle_v2) = (GrandPrize.prize_bundle, GrandPrize.backup_prize_bundle);
        return board;
    }

    /// <summary>The price of looking into a place on this level.</summary>
    public IReadOnlyDictionary<string, long> PriceOn(int level) => levels[level].retry_with_vc;

    /// <summary>Whether players can look into all places of some level without a tool.</summary>
    public bool HasFreeLevel => levels.Exists(level => level.retry_with_vc.Values.Sum() == 0);

    public bool IsLast(int level) => level == levels.Count - 1;

    /// <summary>
    /// Draws the content of the next place. The last place always has the treasure, and so has the one for which the player's last tool is left on
    /// the first level: nobody goes home from the first visit with nothing. Other finds come in their configured order.
    /// </summary>
    /// <param name="balances">The player's tools, among others.</param>
    public Choice Draw(Ladder ladder, Ledger balances, Random luck)
    {
        bool isLastTool = ladder.Level == 0 && PriceOn(0).Any(price => balances[price.Key] < 2 * price.Value);
        List<Choice> choices = levels[ladder.Level].choices, others = choices.FindAll(choice => !choice.IsWin());
        return isLastTool || ladder.Losses >= others.Count || luck.NextDouble() < Chance
            ? choices.Find(choice => choice.IsWin())! : others[ladder.Losses];
    }

    private static Level Read(Written level, string currency) => new()
    {
        retry_with_vc = new() { [currency] = level.Price },
        choices = level.Choices ??
        [
            new() { choice_type = Choice.WIN, prize_bundle = level.Prize_Bundle, backup_prize_bundle = level.Backup_Prize_Bundle },
            .. Enumerable.Repeat(nothing, level.Places - 1),
        ],
    };

    /// <summary>A level as the content describes it.</summary>
    /// <param name="Price">The price of looking into a place.</param>
    /// <param name="Choices">The content of all places, instead of a single prize.</param>
    private sealed record Written(
        PrizeBundle Prize_Bundle = default, PrizeBundle Backup_Prize_Bundle = default, int Places = PLACES, int Price = 1,
        List<Choice>? Choices = null);
}
