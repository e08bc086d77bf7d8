namespace Kestrane.Ombrix;

/// <summary>Whether a milestone of the board is reached, current, or still to come.</summary>
public enum DiceMilestoneState
{
    Idle,
    Active,
    Completed
}
