namespace Kestrane.Ombrix;

/// <summary>
/// Whatever can be clicked, locked and unlocked: turns a click into one of two events, and plays the motions of locking
/// and unlocking, which the layout wires.
/// </summary>
public class Interactable : Component, ILockable, IInteractable
{
    [SceneData] internal Button? clickButton;
    [SceneData] internal float unlockingDuration, beforeUnlockingDuration, lockingDuration, beforelockingDuration;

    public readonly SceneEvent OnUnlocking = new(), OnUnlock = new(), OnLocking = new(), OnLock = new();
    public readonly SceneEvent OnClick = new(), OnLockedClick = new();

    public bool IsLocked { get; protected set; }

    public override void Created()
    {
        base.Created();
        clickButton?.OnClick.Add(Click);
    }

    public virtual void Lock(bool isLocked)
    {
        IsLocked = isLocked;
        (isLocked ? OnLock : OnUnlock).Raise();
    }

    /// <summary>The motion alone: who unlocks a view calls <see cref="Lock"/> too.</summary>
    public virtual Task ShowUnlocking() => Show(beforeUnlockingDuration, OnUnlocking, unlockingDuration);

    public virtual Task ShowLocking() => Show(beforelockingDuration, OnLocking, lockingDuration);

    public virtual void SetInteractable(bool isInteractable)
    {
        if (clickButton.Exists())
            clickButton.IsInteractable = isInteractable;
    }

    /// <summary>For wiring: hides the view after a while.</summary>
    public void Deactivate(float delay) => HideAfter(delay).Forget("Hiding a view");

    private void Click() => (IsLocked ? OnLockedClick : OnClick).Raise();

    private async Task Show(float before, SceneEvent motion, float duration)
    {
        await Clock.GameDelay(before, UntilDestroyed);
        motion.Raise();
        await Clock.GameDelay(duration, UntilDestroyed);
    }

    private async Task HideAfter(float delay)
    {
        await Clock.Delay(delay, UntilDestroyed);
        this.Hide();
    }
}
