namespace Kestrane.Tarnhold;

/// <summary>Whether what an event gives for treasures and raids flies from the board, and how many seconds after.</summary>
public record Configuration(
    bool ShowCollectableEffect = true, float CollectableRewardDelay = 0f, bool ShowSocialEffect = true, float SocialRewardDelay = 0.5f)
{
    /// <summary>Null: nothing flies.</summary>
    internal float? SecondsAfterTreasure => ShowCollectableEffect ? CollectableRewardDelay : null;
    internal float? SecondsAfterRaid => ShowSocialEffect ? SocialRewardDelay : null;
}

/// <summary>For events without a configuration of their own.</summary>
[Asset("DefaultConfig")]
internal sealed record DefaultConfiguration() : Configuration;

[Asset("ManagerConfigurations/GaeConfig")]
internal sealed record GaeConfiguration() : Configuration;

/// <summary>Shared by both contests.</summary>
[Asset("ManagerConfigurations/TournamentConfig")]
internal sealed record TournamentConfiguration() : Configuration;

[Asset("ManagerConfigurations/TrailConfig")]
internal sealed record TrailConfiguration() : Configuration;

[Asset("ManagerConfigurations/PartnersConfig")]
internal sealed record PartnersConfiguration() : Configuration;

[Asset("ManagerConfigurations/DiceConfig")]
internal sealed record DiceConfiguration() : Configuration;

/// <summary>Shared by the boards with sand and with balloons.</summary>
[Asset("ManagerConfigurations/FortuneChaseConfig")]
internal sealed record FortuneChaseConfiguration() : Configuration;

[Asset("ManagerConfigurations/ZezezeRovudirizConfig")]
internal sealed record ZezezeRovudirizConfiguration() : Configuration;

/// <summary>Shared by the pinata, the hidden chest and the jack in the box.</summary>
[Asset("ManagerConfigurations/PinataConfig")]
internal sealed record PinataConfiguration() : Configuration;

[Asset("ManagerConfigurations/RocketConfig")]
internal sealed record RocketConfiguration() : Configuration;

/// <summary>Shared by all markets.</summary>
[Asset("ManagerConfigurations/MesConfig")]
internal sealed record MesConfiguration() : Configuration;
