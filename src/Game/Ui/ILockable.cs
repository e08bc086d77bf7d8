namespace Kestrane.Ombrix;

/// <summary>A view that can be closed to the player and opened with a motion.</summary>
public interface ILockable
{
    void Lock(bool isLocked);
    Task ShowUnlocking();
}
