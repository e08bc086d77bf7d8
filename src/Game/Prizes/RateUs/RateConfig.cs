namespace Kestrane.Tolvik;

/// <summary>When players are asked what they think of the game.</summary>
public sealed class RateConfig
{
    public List<int> levelTriggers = [];

    /// <summary>The number of stars from which the store's own rating dialog opens.</summary>
    public int rankNativePopupRequirement;
}
