namespace Kestrane.Server;

/// <summary>A raid that was drawn for a pillar. The player may play it hours later, and is paid once.</summary>
/// <param name="Raid">Attack or steal.</param>
/// <param name="Level">The opponent's level when the raid was drawn. If it has changed, the opponent is on another island.</param>
/// <param name="Best">The coins for a hit or a jackpot, for a bet of 1.</param>
/// <param name="Least">The coins for an attack that a shield blocks, or those with which a steal starts.</param>
/// <param name="Boxes">The coins in a steal's boxes, without the last one.</param>
/// <param name="EndsWell">Whether the steal's last box has the jackpot.</param>
/// <param name="Handed">The time at which the raid was last sent to the game.</param>
internal sealed record FoundRaid(
    string Raid, string Opponent, int Level, int Best, int Least, IReadOnlyList<int> Boxes, bool EndsWell, DateTimeOffset Handed)
{
    private const string DOCUMENT = "raid";

    /// <summary>The coins for a player who leaves the steal after this many boxes.</summary>
    public int LootOf(int opened) => IsPerfect(opened) ? Best : Least + Boxes.Take(opened).Sum();

    /// <summary>Whether the jackpot was among the opened boxes.</summary>
    public bool IsPerfect(int opened) => EndsWell && opened > Boxes.Count;

    /// <summary>The time at which the player began to play the raid.</summary>
    public DateTimeOffset? Opened { get; init; }

    /// <summary>The booster's multiplier at the time when the player began.</summary>
    public int Multiplier { get; init; } = 1;

    /// <summary>The result of the raid. A repeated call gets the same one.</summary>
    public RaidEnd? End { get; init; }

    public static FoundRaid? Find(PlayerSession player, string match) => player.Read<FoundRaid>(DOCUMENT, match);

    public static Dictionary<string, FoundRaid> All(PlayerSession player) => player.ReadAll<FoundRaid>(DOCUMENT);

    public static void Write(PlayerSession player, string match, FoundRaid? raid) => player.Write(DOCUMENT, match, raid);
}
