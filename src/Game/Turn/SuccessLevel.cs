namespace Kestrane.Tarnhold;

/// <summary>How well a bridge has met its pillar.</summary>
public enum SuccessLevel
{
    /// <summary>The bridge was too short in one of the first lessons. The player tries again at no cost.</summary>
    BabyStepFail = -1,
    Fail,
    Good,
    Great,
    Perfect
}
