namespace Kestrane.Ombrix;

/// <summary>Where the player is with a goal of the board.</summary>
public enum DiceMilestoneState
{
    Idle,
    Active,
    Completed
}
