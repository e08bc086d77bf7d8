namespace Kestrane.Ombrix;

/// <summary>How the player's balance locks and unlocks the sections of an offer.</summary>
[Flags]
public enum ItemLockingFlow
{
    None = 0,
    LockWhenNotAffordable = 1,
    UnlockWhenAffordable = 2,
}
