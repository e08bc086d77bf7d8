namespace Kestrane.Platform;

/// <param name="SettingsId">Stands for the rules of the player's region.</param>
public readonly record struct ConsentStatus(bool ShouldCollectConsent, string SettingsId);
