namespace Kestrane.Ombrix;

/// <summary>A view that can be locked, and unlocked with an animation.</summary>
public interface ILockable
{
    void Lock(bool isLocked);
    Task ShowUnlocking();
}
