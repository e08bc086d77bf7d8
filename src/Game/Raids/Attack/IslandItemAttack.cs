namespace Kestrane.Ombrix;

/// <summary>A building of an opponent's island. It can be shot at if it stands.</summary>
public sealed class IslandItemAttack : IslandItemBase
{
    /// <summary>The building can be chosen, or no longer can.</summary>
    public readonly SceneEvent OnTarget = new(), OnAfterShot = new();

    /// <summary>The shot has arrived: on the roof, or on a shield.</summary>
    public readonly SceneEvent OnHit = new(), OnHitFail = new();

    [SceneData] internal MeshView house = null!;

    public bool IsTarget => IsReady && !isBroken;

    public override void Started()
    {
        base.Started();
        button.OnClick.Add(Choose);
    }

    public override void Render(IPlayerIslandItem item)
    {
        base.Render(item);
        Clickable = true;

        // Ruins and empty plots have no button, so they don't block presses on the buildings behind them.
        button.SceneObject.SetActive(IsTarget);
        if (IsTarget)
            OnTarget.Raise();
    }

    /// <summary>Also called after a failed shot, when the player may shoot again.</summary>
    public void SetClickable(bool clickable)
    {
        Clickable = clickable;
        if (IsTarget)
            (clickable ? OnTarget : OnAfterShot).Raise();
    }

    public void Hit(bool isHit)
    {
        isBroken |= isHit;
        (isHit ? OnHit : OnHitFail).Raise();
    }

    private void Choose()
    {
        if (Clickable && IsTarget)
            OnSelection.Raise();
    }
}
