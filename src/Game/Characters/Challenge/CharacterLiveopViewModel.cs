namespace Kestrane.Ombrix;

/// <summary>How far the player is with winning an animal over. Steps and substeps are counted from 0.</summary>
/// <param name="MilestonePrizes">By the scores at which they are given.</param>
/// <param name="PlayerLiveopCurrency">The tokens that are shown; while a purchase runs, they are spent already.</param>
public sealed record CharacterLiveopViewModel(
    IReadOnlyList<ChallengeStepViewModel> ChallengeSteps, IReadOnlyDictionary<int, Dictionary<string, object?>> MilestonePrizes,
    int CurrentStep, int CurrentSubstep, int Score, long PlayerLiveopCurrency, string? LiveopUniqueId)
{
    public bool IsFinished => CurrentStep >= ChallengeSteps.Count;
    public int CurrentPrice => IsFinished ? 0 : ChallengeSteps[CurrentStep].ChallengeSubsteps[CurrentSubstep].Price;
    public int CurrentTotalSubsteps => IsFinished ? 0 : ChallengeSteps[CurrentStep].ChallengeSubsteps.Count;

    /// <summary>Of all substeps, those that are done.</summary>
    public float Share => IsFinished ? 1f : (ChallengeSteps.Take(CurrentStep).Sum(step => step.ChallengeSubsteps.Count) + CurrentSubstep)
        / (float)Math.Max(1, ChallengeSteps.Sum(step => step.ChallengeSubsteps.Count));
}
