namespace Kestrane.Ombrix;

/// <summary>
/// A view that can be clicked and locked. A click raises one of two events, depending on the lock; layouts attach the animations for
/// locking and unlocking.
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
        clickButton?.OnRefusedClick.Add(RefuseClick);
    }

    public virtual void Lock(bool isLocked)
    {
        IsLocked = isLocked;
        (isLocked ? OnLock : OnUnlock).Raise();
    }

    /// <summary>Plays only the animation. The caller also calls <see cref="Lock"/>.</summary>
    public virtual Task ShowUnlocking() => Show(beforeUnlockingDuration, OnUnlocking, unlockingDuration);

    public virtual Task ShowLocking() => Show(beforelockingDuration, OnLocking, lockingDuration);

    public virtual void SetInteractable(bool isInteractable)
    {
        if (clickButton.Exists())
            clickButton.IsInteractable = isInteractable;
    }

    /// <summary>Hides the view after a delay. Layouts attach it to events.</summary>
    public void Deactivate(float delay) => HideAfter(delay).Forget("Hiding a view");

    /// <summary>A click came while the view takes none. On the board, it may be remembered until the view does.</summary>
    protected virtual void RefuseClick() => SceneObject.GetAbove<EarlyChoice>()?.AwaitBadge(this);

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
