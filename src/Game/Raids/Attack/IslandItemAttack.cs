namespace Kestrane.Ombrix;

/// <summary>A building of an opponent's island. It can be shot at if it stands.</summary>
public sealed class IslandItemAttack : IslandItemBase
{
    /// <summary>Raised when the building can be chosen, and when it no longer can.</summary>
    public readonly SceneEvent OnTarget = new(), OnAfterShot = new();

    /// <summary>Raised when the shot has hit the building, and when a shield has stopped it.</summary>
    public readonly SceneEvent OnHit = new(), OnHitFail = new();

    [SceneData] internal MeshView house = null!;

    /// <summary>Lies over all buildings, and chooses this one.</summary>
    [SceneData] internal Button mark = null!;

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

    /// <summary>Shows who has broken the building.</summary>
    public void Sign(string name, string face)
    {
        ShowAttacker((name, face));
        attacker.PopIn();
    }

    private void Choose()
    {
        if (Clickable && IsTarget)
            OnSelection.Raise();
    }
}
