namespace Kestrane.Tolvik;

public sealed class LiteModeFeatureFlagConfig
{
    public bool enabled;
}
