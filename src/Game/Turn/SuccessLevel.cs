namespace Kestrane.Tarnhold;

/// <summary>How well a bridge has met its pillar.</summary>
public enum SuccessLevel
{
    /// <summary>Too short in the first lessons: the player just tries again.</summary>
    BabyStepFail = -1,
    Fail,
    Good,
    Great,
    Perfect
}
