namespace Kestrane.Tolvik;

/// <summary>The rules of one run.</summary>
/// <param name="Milestones">Prizes by score; the largest one is the animal.</param>
/// <param name="VcMultiplierId">How its prizes grow with the level.</param>
/// <param name="InitialVcAmount">The player's tokens, as the server knew them at the start.</param>
public sealed record ChallengeEventData(
    List<ChallengeStep> ChallengeSteps, Dictionary<int, AnimalChallengePrize> Milestones, string VcMultiplierId, int GracePeriodInSeconds,
    string ConfigId, float ReminderPopupThreshold, string PrizePopupHeader, int InitialVcAmount);
