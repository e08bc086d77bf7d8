namespace Kestrane.Ombrix;

/// <param name="Price">In animal tokens.</param>
public sealed record ChallengeSubstepViewModel(int Price);
