namespace Kestrane.Server;

/// <param name="IsOver">Whether the season has ended. The player may still have prizes to collect.</param>
/// <param name="IsCollected">Whether nothing is left to collect. The season stays known, because the machine's clock may only be wrong.</param>
/// <param name="Bank">The savings of older seasons, which were all in one currency.</param>
internal sealed record PassSeason(
    string Run, DateTimeOffset Start, DateTimeOffset End, int Points = 0, bool IsGold = false, bool IsOver = false, long Bank = 0,
    bool IsCollected = false)
{
    /// <summary>
    /// The claimed prizes by leaf and by free or gold, each with whether it has been paid. The game may claim a prize before the server knows
    /// of all turns; it is then paid later.
    /// </summary>
    public Dictionary<string, bool> Claims { get; init; } = [];

    /// <summary>The savings at the season's end, by currency code. Until then, they are among the player's balances.</summary>
    public Dictionary<string, long> Saved { get; init; } = [];

    public long SavedIn(string code) => Saved.GetValueOrDefault(code) + (code == SeasonPass.SAVINGS ? Bank : 0);

    public static string KeyOf(string leaf, bool isGold) => isGold ? $"gold_{leaf}" : leaf;

    public bool IsClaimed(string leaf, bool isGold) => Claims.ContainsKey(KeyOf(leaf, isGold));
}
