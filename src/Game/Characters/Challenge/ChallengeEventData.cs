namespace Kestrane.Tolvik;

/// <param name="Milestones">Prizes by score. The one with the highest score is the animal.</param>
/// <param name="VcMultiplierId">The multipliers that scale the prizes by level.</param>
/// <param name="InitialVcAmount">The player's tokens when the event was loaded.</param>
public sealed record ChallengeEventData(
    List<ChallengeStep> ChallengeSteps, Dictionary<int, AnimalChallengePrize> Milestones, string VcMultiplierId, int GracePeriodInSeconds,
    string ConfigId, float ReminderPopupThreshold, string PrizePopupHeader, int InitialVcAmount);
