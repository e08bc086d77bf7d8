namespace Kestrane.Tolvik;

/// <summary>Where a character comes from.</summary>
public enum FeatureSource { InvitePlayer, DailyReward, UnlockManager, AnimalChallenge }
