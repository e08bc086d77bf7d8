namespace Kestrane.Ombrix;

/// <summary>A building of somebody else's island. What stands can be shot at.</summary>
public sealed class IslandItemAttack : IslandItemBase
{
    /// <summary>It can be chosen, or no longer.</summary>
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

        // Neither a ruin nor an empty plot is in the way of what stands behind it.
        button.SceneObject.SetActive(IsTarget);
        if (IsTarget)
            OnTarget.Raise();
    }

    /// <summary>Also when the shot has failed, and another may follow.</summary>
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
