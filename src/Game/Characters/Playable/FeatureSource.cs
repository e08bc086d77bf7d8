namespace Kestrane.Tolvik;

/// <summary>How the player has got a character.</summary>
public enum FeatureSource { InvitePlayer, DailyReward, UnlockManager, AnimalChallenge }
