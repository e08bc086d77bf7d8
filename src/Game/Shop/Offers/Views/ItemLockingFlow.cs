namespace Kestrane.Ombrix;

/// <summary>What the player's balance does to the pieces of an offer.</summary>
[Flags]
public enum ItemLockingFlow
{
    None = 0,
    LockWhenNotAffordable = 1,
    UnlockWhenAffordable = 2,
}
