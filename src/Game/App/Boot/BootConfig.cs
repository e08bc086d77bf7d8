namespace Kestrane.Tarnhold;

/// <summary>Settings that the game needs before the login, and that can change without a new build.</summary>
public sealed class BootConfig
{
    /// <summary>Whether the server's settings may override these at the next start.</summary>
    public bool allowLiveOpsOverride;
    public AgeRangeConfiguration age_range = new();
    public AttributionConfig attribution = new();

    /// <summary>
    /// The rules for the player's consent: "furrowmintGdpr", "furrowmintTcf1" or "furrowmintUsa1". Empty where no consent is needed.
    /// </summary>
    public string consent_rules = "";
}
