namespace Kestrane.Server;

/// <summary>A raid that was found for a pillar. It may be played hours later, and is paid once.</summary>
/// <param name="Raid">Attack or steal.</param>
/// <param name="Level">The opponent's when it was found: another one means another island.</param>
/// <param name="Best">Coins of a hit or a jackpot, for a bet of 1.</param>
/// <param name="Least">Coins when a shield holds, or those that a steal begins with.</param>
/// <param name="Boxes">The coins in a steal's boxes, without the last one.</param>
/// <param name="EndsWell">The steal's last box holds the jackpot.</param>
/// <param name="Handed">When the game got it last.</param>
internal sealed record FoundRaid(
    string Raid, string Opponent, int Level, int Best, int Least, IReadOnlyList<int> Boxes, bool EndsWell, DateTimeOffset Handed)
{
    private const string DOCUMENT = "raid";

    /// <summary>What a thief gets who leaves after this many boxes.</summary>
    public int LootOf(int opened) => IsPerfect(opened) ? Best : Least + Boxes.Take(opened).Sum();

    /// <summary>Whether the jackpot was among the opened boxes.</summary>
    public bool IsPerfect(int opened) => EndsWell && opened > Boxes.Count;

    /// <summary>When the game began to play the raid.</summary>
    public DateTimeOffset? Opened { get; init; }

    /// <summary>The booster's multiplier when the raid was opened.</summary>
    public int Multiplier { get; init; } = 1;

    /// <summary>How the raid ended. A repeated call gets the same answer.</summary>
    public RaidEnd? End { get; init; }

    public static FoundRaid? Find(PlayerSession player, string match) => player.Read<FoundRaid>(DOCUMENT, match);

    public static Dictionary<string, FoundRaid> All(PlayerSession player) => player.ReadAll<FoundRaid>(DOCUMENT);

    public static void Write(PlayerSession player, string match, FoundRaid? raid) => player.Write(DOCUMENT, match, raid);
}
