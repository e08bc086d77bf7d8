namespace Kestrane.Tarnhold;

/// <summary>What must be known before the login, and changeable without a new build.</summary>
public sealed class BootConfig
{
    /// <summary>Whether the backend's settings may change the switches of the next start.</summary>
    public bool allowLiveOpsOverride;
    public AgeRangeConfiguration age_range = new();
    public AttributionConfig attribution = new();

    /// <summary>
    /// By whose rules players are asked for their consent: "furrowmintGdpr", "furrowmintTcf1" or "furrowmintUsa1". Empty where
    /// there is nothing to ask.
    /// </summary>
    public string consent_rules = "";
}
