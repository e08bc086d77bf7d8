namespace Kestrane.Ombrix;

/// <summary>
/// Holds all other popups back while a duel's ceremony plays on the board. The popup is invisible. It closes for a while when a prize needs
/// room, but callers that wait for it go on only after the ceremony's end.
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

    /// <summary>Closes the popup during an action, and opens it again afterwards, even when the action fails.</summary>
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
