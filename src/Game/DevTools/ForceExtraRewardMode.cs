namespace Kestrane.Tarnhold;

/// <summary>Whether the next treasure of the mission bar brings an extra prize.</summary>
public enum ForceExtraRewardMode
{
    On,
    Off,

    /// <summary>Forgets all extra prizes so far.</summary>
    Reset
}
