/*
 * Holds one step's parts in order, so that CurrentSubstep can index them.
 */
namespace Kestrane.Ombrix;

public sealed record ChallengeStepViewModel(IReadOnlyList<ChallengeSubstepViewModel> ChallengeSubsteps);
