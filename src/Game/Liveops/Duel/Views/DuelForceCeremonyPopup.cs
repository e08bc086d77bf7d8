namespace Kestrane.Ombrix;

/// <summary>
/// Holds all other popups back while a duel's ceremony plays on the board. It isn't seen, and only the ceremony's end closes it for
/// those who wait; meanwhile it steps aside for prizes that need room.
/// </summary>
public sealed class DuelForceCeremonyPopup : PopUp
{
    private event Action? OnCeremonyFinished;

    public override void SubscribeDeactivatePopupEvent(Action action) => OnCeremonyFinished += action;

    public override void UnsubscribeDeactivatePopupEvent(Action action) => OnCeremonyFinished -= action;

    public void Finish()
    {
        Deactivate(0f);
        OnCeremonyFinished.Raise();
    }

    /// <summary>Whatever comes of it, the popup is back afterwards.</summary>
    public async Task RunTemporarilyClosed(Popups popups, Func<Task> action)
    {
        if (!SceneObject.IsActive)
        {
            await action();
            return;
        }

        Deactivate(0f);
        try
        {
            await action();
        }
        finally
        {
            popups.ForceOpen(this);
        }
    }
}

[Asset("duelForceCeremonyPopup")]
internal sealed class DuelForceCeremonyLayout : CanvasLayout<DuelForceCeremonyPopup>
{
    protected override void Build(Rect root, DuelForceCeremonyPopup popup) => popup.id = "duelForceCeremonyPopup";
}
