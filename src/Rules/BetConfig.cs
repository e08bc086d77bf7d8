using System.Text.Json.Serialization;

namespace Kestrane.Rules;

/// <summary>Bets by level, as the title data holds them.</summary>
public sealed record BetConfig
{
    /// <summary>Level from which the bet button shows, still locked.</summary>
    [JsonPropertyName("levelStartLock")]
    public int LevelStartLock { get; init; }

    [JsonPropertyName("levelUnlockBets")]
    public int LevelUnlockBets { get; init; }

    [JsonPropertyName("levelGroupBets")]
    public List<LevelGroupBet> LevelGroupBets { get; init; } = [];

    /// <summary>The last group that has started at this level, else the lowest one.</summary>
    public LevelGroupBet GroupOf(int level)
    {
        List<LevelGroupBet> ascending = [.. LevelGroupBets.OrderBy(group => group.StartLevel)];
        return ascending.FindLast(group => group.StartLevel <= level) ?? ascending[0];
    }

    /// <summary>The highest bet that can be chosen with so many steps; 1 until bets are unlocked.</summary>
    public int HighestBet(int level, long steps) => level < LevelUnlockBets ? 1 : GroupOf(level).HighestOpen(steps);
}
