using System.Text.Json.Serialization;

namespace Kestrane.Rules;

/// <summary>The bets by level, as the setting in the title data has them.</summary>
public sealed record BetConfig
{
    /// <summary>The level from which the bet button is visible, but locked.</summary>
    [JsonPropertyName("levelStartLock")]
    public int LevelStartLock { get; init; }

    [JsonPropertyName("levelUnlockBets")]
    public int LevelUnlockBets { get; init; }

    [JsonPropertyName("levelGroupBets")]
    public List<LevelGroupBet> LevelGroupBets { get; init; } = [];

    /// <summary>
    /// Returns the bets of this level: the group with the highest start level that the player has reached, otherwise the lowest group.
    /// </summary>
    public LevelGroupBet GroupOf(int level)
    {
        List<LevelGroupBet> ascending = [.. LevelGroupBets.OrderBy(group => group.StartLevel)];
        return ascending.FindLast(group => group.StartLevel <= level) ?? ascending[0];
    }

    /// <summary>Returns the bet without which the player can't build; 1 until bets are unlocked.</summary>
    public int SmallestBet(int level) => level < LevelUnlockBets ? 1 : GroupOf(level).Smallest;

    /// <summary>Returns the highest bet that the player can choose with this much energy; 1 until bets are unlocked.</summary>
    public int HighestBet(int level, long steps) => level < LevelUnlockBets ? 1 : GroupOf(level).HighestOpen(steps);
}
