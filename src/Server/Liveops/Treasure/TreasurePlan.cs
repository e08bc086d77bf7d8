using System.Text.Json;
using System.Text.Json.Nodes;
using Kestrane.Tolvik;

namespace Kestrane.Server;

/// <summary>What an event's configuration says of its levels: each has nine places, and something in one of them.</summary>
internal sealed class TreasurePlan
{
    public const int PLACES = 9;

    private static readonly Choice nothing = new() { choice_type = Choice.LOSS };

    private readonly double chance;
    private readonly List<BundleSet> levels;

    /// <exception cref="InvalidDataException">It can't be played.</exception>
    public TreasurePlan(JsonObject template, string currency)
    {
        chance = template["chance"]!.GetValue<double>();
        levels = template["levels"].Deserialize<List<BundleSet>>(Json.OPTIONS)!;
        JsonNode config = template["config"]!;
        GrandPrize = config.Deserialize<BundleSet>(Json.OPTIONS)!;
        Multipliers = config["grand_prize_vc_multipliers_id"]!.GetValue<string>();
        if (levels.Count == 0 || levels.Exists(level => level.prize_bundle.IsEmpty()))
            throw new InvalidDataException("There is a level without anything to be found");

        Price = new() { [currency] = 1 };
        Board = new GuessingConfiguration
        {
            id = config["minigame_id"]!.GetValue<string>(),
            grand_prize_bundle_v2 = GrandPrize.prize_bundle,
            grand_prize_backup_bundle_v2 = GrandPrize.backup_prize_bundle,
            vcmultipliers_id = Multipliers,
            levels = [.. levels.Select(level => new Level { retry_with_vc = Price, choices = [Find(level), .. Enumerable.Repeat(nothing, PLACES - 1)] })],
        };
    }

    /// <summary>As the game gets it.</summary>
    public GuessingConfiguration Board { get; }
    public BundleSet GrandPrize { get; }

    /// <summary>How currencies grow with the player's level.</summary>
    public string Multipliers { get; }

    /// <summary>Of one place.</summary>
    public Dictionary<string, long> Price { get; }

    public bool IsLast(int level) => level == levels.Count - 1;

    /// <summary>What comes of the next place. In the last one there is always something.</summary>
    public Choice Draw(Ladder ladder, Random luck) =>
        ladder.Losses >= PLACES - 1 || luck.NextDouble() < chance ? Find(levels[ladder.Level]) : nothing;

    private static Choice Find(BundleSet prize) => new()
    {
        choice_type = Choice.WIN,
        prize_bundle = prize.prize_bundle,
        backup_prize_bundle = prize.backup_prize_bundle,
    };
}
