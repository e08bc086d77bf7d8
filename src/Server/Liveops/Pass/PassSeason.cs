namespace Kestrane.Server;

/// <param name="IsOver">The season has ended, but the player may still have something to collect.</param>
/// <param name="Bank">The savings of older seasons, all of them in one currency.</param>
internal sealed record PassSeason(
    string Run, DateTimeOffset Start, DateTimeOffset End, int Points = 0, bool IsGold = false, bool IsOver = false, long Bank = 0)
{
    /// <summary>
    /// By its side of the vine and its leaf, whether a claimed prize has been paid. What the game claims before the server has heard of
    /// all turns waits for them.
    /// </summary>
    public Dictionary<string, bool> Claims { get; init; } = [];

    /// <summary>The savings at the season's end, by currency code. Until then, they are among the player's balances.</summary>
    public Dictionary<string, long> Saved { get; init; } = [];

    public long SavedIn(string code) => Saved.GetValueOrDefault(code) + (code == SeasonPass.SAVINGS ? Bank : 0);

    public static string KeyOf(string leaf, bool isGold) => isGold ? $"gold_{leaf}" : leaf;

    public bool IsClaimed(string leaf, bool isGold) => Claims.ContainsKey(KeyOf(leaf, isGold));
}
