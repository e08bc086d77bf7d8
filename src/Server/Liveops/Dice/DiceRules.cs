using System.Text.Json;
using System.Text.Json.Nodes;
using Kestrane.Tolvik;

namespace Kestrane.Server;

/// <summary>The rules of the event's two boards, read from its configuration.</summary>
internal sealed class DiceRules
{
    /// <summary>The smallest number of tiles. It is above the highest throw of two dice, so a throw never ends on the tile where it began.</summary>
    private const int SHORTEST_RING = 13;

    private readonly BoardConfig regular, golden;
    private readonly GaeBaseServerData regularBar, goldenBar;

    /// <param name="hasBerries">Whether a prize contains berries, also in its item.</param>
    /// <exception cref="InvalidDataException">The configuration can't be played.</exception>
    public DiceRules(JsonObject template, Predicate<PrizeBundle> hasBerries)
    {
        JsonNode config = template["config"]!, bars = template["gae_scene"]!;
        Length = config["trail_length"]!.GetValue<int>();
        if (Length < SHORTEST_RING)
            throw new InvalidDataException($"A ring of {Length} tiles is too short for two dice");
        if (template["art"]?["trail_addressable"]?.GetValue<string>() != DiceBoard.ADDRESS || DiceBoard.TILES % Length != 0)
            throw new InvalidDataException($"The game has the board \"{DiceBoard.ADDRESS}\", whose {DiceBoard.TILES} tiles a ring has to fill");

        (regular, golden) = (Read(config["board_config"]!), Read(config["golden_board_config"]!));
        (regularBar, goldenBar) = (EventContent.ReadBar(bars["regular"]!), EventContent.ReadBar(bars["golden"]!));
        TilePrizes = template["vcmultipliers_id_trail"]!.GetValue<string>();
        GrandPrize = EventContent.ReadGrandPrize(config);
        Goal = regularBar.missions!.Sum(mission => mission.goal);
        if (regularBar.loopLastMission || !goldenBar.loopLastMission)
            throw new InvalidDataException("The first board has to have an end, and the golden one none");
        if (FindGoals(regularBar).Concat(FindGoals(goldenBar)).Append(GrandPrize)
            .Any(prize => hasBerries(prize.prize_bundle) || hasBerries(prize.backup_prize_bundle)))
            throw new InvalidDataException($"\"{Currencies.DICE_BERRIES}\" can lie on tiles, but not be a goal's prize or the grand prize");
    }

    public int Length { get; }

    /// <summary>The points that complete the first board.</summary>
    public int Goal { get; }
    public BundleSet GrandPrize { get; }

    /// <summary>The id of the multipliers that scale the coins on tiles with the player's level.</summary>
    public string TilePrizes { get; }

    public BoardConfig Tiles(bool isGolden) => isGolden ? golden : regular;

    public GaeBaseServerData Bar(bool isGolden) => isGolden ? goldenBar : regularBar;

    private static IEnumerable<IPrizeBundleSet> FindGoals(GaeBaseServerData bar) =>
        bar.missions!.SelectMany(mission => (mission.milestones ?? []).Append(mission));

    private BoardConfig Read(JsonNode written)
    {
        BoardConfig board = written.Deserialize<BoardConfig>(Json.Options)!;
        foreach ((int tile, BundleSet prize) in board.rewards)
        {
            if (tile < 0 || tile >= Length || prize.prize_bundle.IsEmpty())
                throw new InvalidDataException($"The tile {tile} can't hold {prize.prize_bundle}");
        }

        return board;
    }
}
