using Kestrane.Ombrix;

namespace Kestrane.Tarnhold;

/// <summary>Introduces the event, if the server asks for it. If the popup is missing, the first duel begins all the same.</summary>
internal sealed class DuelShowEntryPopupStep : DuelStepBase
{
    private const string ENTRY_POPUP_ID = "duelEventEntryPopup";

    private Preferences Preferences => Context.Frame.Preferences;

    public override bool CanRun() =>
        Event.TriggerEntryPopup && State == DuelStateType.EventLaunch && !Preferences.HasSeenFeature(ENTRY_POPUP_ID, Event.UninqueId);

    public override async Task<bool> Run(CancellationToken untilCancelled)
    {
        Popups popUps = Context.Frame.Router.popUps;
        try
        {
            GaePopup popup = await popUps.FindOrThrow<GaePopup>(ENTRY_POPUP_ID);
            await popUps.TryWithLoader(() => popup.Render(0, Context.Timer, Describe()));
            popup.Name(Event.Title);

            AnalyticsManager.SendEntryPopupOpened(GetEventStartSource());
            Preferences.SetFeatureAsSeen(ENTRY_POPUP_ID, Event.UninqueId);
            await popUps.ForceOpenAndBlockUntilDeactivated(popup);
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            popUps.Host.Report("Show Entry Popup failed", failure);
            AnalyticsManager.SendException("entry_popup_error", failure);
        }

        return true;
    }

    private EntryPopupViewModel Describe() => new()
    {
        hideCloseButton = true,
        showProgressBar = false,
        grandPrizes = Event.EntryPopupShowGrandPrize ? View.DescribeGrandPrize() : null,
        gaeData = new Dictionary<string, object?> { ["dynamicImages"] = Event.DynamicImages },
        consecutiveEventViewData = Event.IsConsecutive ? new(true, Event.ChainIndex, Event.ChainTotal, false, false) : default,
    };
}
