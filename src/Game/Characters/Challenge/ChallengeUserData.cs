namespace Kestrane.Tolvik;

/// <summary>The player's progress. Steps and substeps are counted from 0.</summary>
public readonly record struct ChallengeUserData(int CurrentStep, int CurrentSubstep, int Score, string LiveopAnimalId);
