namespace Kestrane.Ombrix;

/// <summary>The player's progress in an animal's challenge. Steps and substeps are counted from 0.</summary>
/// <param name="MilestonePrizes">By score.</param>
/// <param name="PlayerLiveopCurrency">The tokens to show. During a purchase, its price is subtracted already.</param>
public sealed record CharacterLiveopViewModel(
    IReadOnlyList<ChallengeStepViewModel> ChallengeSteps, IReadOnlyDictionary<int, Dictionary<string, object?>> MilestonePrizes,
    int CurrentStep, int CurrentSubstep, int Score, long PlayerLiveopCurrency, string SourceOfCurrency, string? LiveopUniqueId)
{
    public bool IsFinished => CurrentStep >= ChallengeSteps.Count;
    public int CurrentPrice => IsFinished ? 0 : ChallengeSteps[CurrentStep].ChallengeSubsteps[CurrentSubstep].Price;
    public int CurrentTotalSubsteps => IsFinished ? 0 : ChallengeSteps[CurrentStep].ChallengeSubsteps.Count;

    /// <summary>The share of all substeps that are done.</summary>
    public float Share => IsFinished ? 1f : (ChallengeSteps.Take(CurrentStep).Sum(step => step.ChallengeSubsteps.Count) + CurrentSubstep)
        / (float)Math.Max(1, ChallengeSteps.Sum(step => step.ChallengeSubsteps.Count));
}
