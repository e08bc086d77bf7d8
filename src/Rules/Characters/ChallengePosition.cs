using Kestrane.Tolvik;

namespace Kestrane.Rules;

/// <summary>A player's position in the challenge. Step and substep are counted from 0; after the last step, the player has won the animal.</summary>
/// <param name="Score">The number of tokens that the player has paid so far.</param>
public readonly record struct ChallengePosition(int Step, int Substep, int Score)
{
    public bool IsAtEnd(IReadOnlyList<ChallengeStep> way) => Step >= way.Count;

    public int PriceIn(IReadOnlyList<ChallengeStep> way) => way[Step].challenge_substeps![Substep].price;

    /// <summary>The position after the next purchase.</summary>
    public ChallengePosition Next(IReadOnlyList<ChallengeStep> way)
    {
        int score = Score + PriceIn(way);
        return Substep < way[Step].SubstepCount - 1 ? new(Step, Substep + 1, score) : new(Step + 1, 0, score);
    }

    /// <summary>Returns the prizes after the old score, up to and including the new one.</summary>
    public static Dictionary<int, AnimalChallengePrize> FindPrizes(
        IReadOnlyDictionary<int, AnimalChallengePrize> milestones, int oldScore, int newScore) => milestones
        .Where(milestone => milestone.Key > oldScore && milestone.Key <= newScore)
        .OrderBy(milestone => milestone.Key)
        .ToDictionary(milestone => milestone.Key, milestone => milestone.Value);
}
