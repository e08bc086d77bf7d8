namespace Kestrane.Tolvik;

/// <summary>When players are asked what they think of the game.</summary>
public sealed class RateConfig
{
    public List<int> levelTriggers = [];

    /// <summary>Stars from which the store is asked to show its own question.</summary>
    public int rankNativePopupRequirement;
}
