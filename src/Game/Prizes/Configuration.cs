namespace Kestrane.Tarnhold;

/// <summary>Whether what an event gives for treasures and raids flies from the board, and how many seconds after.</summary>
public record Configuration(
    bool ShowCollectableEffect = true, float CollectableRewardDelay = 0f, bool ShowSocialEffect = true, float SocialRewardDelay = 0.5f)
{
    /// <summary>Null: nothing flies.</summary>
    internal float? SecondsAfterTreasure => ShowCollectableEffect ? CollectableRewardDelay : null;
    internal float? SecondsAfterRaid => ShowSocialEffect ? SocialRewardDelay : null;
}

/// <summary>Of events without one.</summary>
[Asset("DefaultConfig")]
internal sealed record DefaultConfiguration() : Configuration;

[Asset("ManagerConfigurations/GaeConfig")]
internal sealed record GaeConfiguration() : Configuration;

/// <summary>Of both contests.</summary>
[Asset("ManagerConfigurations/TournamentConfig")]
internal sealed record TournamentConfiguration() : Configuration;

[Asset("ManagerConfigurations/TrailConfig")]
internal sealed record TrailConfiguration() : Configuration;

[Asset("ManagerConfigurations/PartnersConfig")]
internal sealed record PartnersConfiguration() : Configuration;

[Asset("ManagerConfigurations/DiceConfig")]
internal sealed record DiceConfiguration() : Configuration;

/// <summary>Of sand and balloons, and then of rock.</summary>
[Asset("ManagerConfigurations/FortuneChaseConfig")]
internal sealed record FortuneChaseConfiguration() : Configuration;

[Asset("ManagerConfigurations/ZezezeRovudirizConfig")]
internal sealed record ZezezeRovudirizConfiguration() : Configuration;

/// <summary>Of everything that hangs there and wants to be hit.</summary>
[Asset("ManagerConfigurations/PinataConfig")]
internal sealed record PinataConfiguration() : Configuration;

[Asset("ManagerConfigurations/RocketConfig")]
internal sealed record RocketConfiguration() : Configuration;

/// <summary>Of all markets.</summary>
[Asset("ManagerConfigurations/MesConfig")]
internal sealed record MesConfiguration() : Configuration;
