namespace Kestrane.Tolvik;

/// <summary>Where a player stands in the game of dice: a board of tiles in a ring, and after the first one a golden one.</summary>
/// <param name="Score">Of the present board.</param>
public sealed record DiceBoard(int Location = 0, bool IsGolden = false, int Score = 0)
{
    /// <summary>Walks so many tiles, and takes what lies on the last one.</summary>
    /// <param name="length">Of the ring.</param>
    /// <param name="goal">So many points complete the first board.</param>
    /// <param name="countGems">In what the player gets of a tile, which may be its backup.</param>
    public DiceThrow Walk(int steps, int length, BoardConfig tiles, int goal, Func<BundleSet, long> countGems)
    {
        int tile = (Location + steps) % length;
        BundleSet? reward = tiles.rewards.GetValueOrDefault(tile);
        int points = reward == null ? 0 : (int)Math.Min(int.MaxValue - Score, countGems(reward));
        bool isCompleted = !IsGolden && Score + points >= goal;
        return new(tile, reward, points, isCompleted, isCompleted ? new(IsGolden: true) : this with { Location = tile, Score = Score + points });
    }
}
