namespace Kestrane.Tolvik;

/// <summary>How far the player is with an event.</summary>
public enum LiveopsStatus
{
    /// <summary>The event waits for one of its triggers.</summary>
    Inactive = 0,
    InProgress = 1,
    Complete = 2
}
