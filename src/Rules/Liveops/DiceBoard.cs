namespace Kestrane.Tolvik;

/// <summary>The player's state in the game of dice: first on a regular board of tiles in a ring, then on a golden one.</summary>
/// <param name="Score">The points on the present board.</param>
public sealed record DiceBoard(int Location = 0, bool IsGolden = false, int Score = 0)
{
    /// <summary>The name of the only board that the game has, and the number of its tiles.</summary>
    public const string ADDRESS = "DiceBoards/Picnic";
    public const int TILES = 28;

    /// <summary>Moves on by a number of tiles, and counts the points of the prize on the last one.</summary>
    /// <param name="length">The number of tiles in the ring.</param>
    /// <param name="goal">The points that complete the first board.</param>
    /// <param name="countGems">Counts the gems in the tile's prize, or in its backup if the player gets that.</param>
    public DiceThrow Walk(int steps, int length, BoardConfig tiles, int goal, Func<BundleSet, long> countGems)
    {
        int tile = (Location + steps) % length;
        BundleSet? reward = tiles.rewards.GetValueOrDefault(tile);
        int points = reward == null ? 0 : (int)Math.Min(int.MaxValue - Score, countGems(reward));
        bool isCompleted = !IsGolden && Score + points >= goal;
        return new(tile, reward, points, isCompleted, isCompleted ? new(IsGolden: true) : this with { Location = tile, Score = Score + points });
    }
}
