namespace Kestrane.Platform;

/// <param name="SettingsId">The id of the rules for the player's region.</param>
public readonly record struct ConsentStatus(bool ShouldCollectConsent, string SettingsId);
