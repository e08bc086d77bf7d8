/*
 * Waits for a moment when nothing else claims the player's attention, has the view open the entry
 * popup, and then records the completion in the model and on the server. Requests come through
 * RequestStart, either from other classes or from the model's availability event after a level-up.
 * An accepted request runs StartFTUE, of which one run at most is in progress. The end arrives
 * separately, as the view's OnFTUECompleted event, which leads to CompleteFTUE. Dispose detaches
 * both handlers and cancels the waiting.
 */
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>Introduces the program once, as soon as it is open to the player and the board is quiet.</summary>
internal sealed class LoyaltyFTUEManager : IDisposable
{
    public const string SOURCE_APP_LOAD = "app_load", SOURCE_LEVEL_UP = "level_up", SOURCE_AFTER_PURCHASE = "purchase";

    private const float FTUE_DURATION = 5f;

    /// <summary>Seconds after which the conditions are checked again, because a popup may have been about to open.</summary>
    private const float CONDITIONS_CONFIRMATION_DELAY = 1f;

    private readonly Client client;
    private readonly LoyaltyModel model;
    private readonly LoyaltyViewManager view;
    private readonly QuietBoard board;
    private readonly SeasonPassManager seasonPass;
    private readonly MultiOffersManager multiOffers;
    private readonly IslandRushManager rush;
    private readonly GameHost host;
    private readonly CancellationTokenSource end = new();
    /// <summary>
    /// The latest run of StartFTUE. It begins as a completed task, so that the first request isn't
    /// taken for a repeated one.
    /// </summary>
    private Task introduction = Task.CompletedTask;

    public LoyaltyFTUEManager(
        Client client, LoyaltyModel model, LoyaltyViewManager view, QuietBoard board, SeasonPassManager seasonPass,
        MultiOffersManager multiOffers, IslandRushManager rush, GameHost host)
    {
        (this.client, this.model, this.view) = (client, model, view);
        (this.board, this.seasonPass, this.multiOffers, this.rush, this.host) = (board, seasonPass, multiOffers, rush, host);
        view.OnFTUECompleted += CompleteFTUE;
        model.OnAvailabilityUpdated += AvailabilityUpdated;
    }

    /// <summary>
    /// Read again on each poll. A purchase can make the introduction due while the program is still
    /// locked; IsLocked then keeps it waiting here.
    /// </summary>
    private bool MayStart =>
        board.IsQuiet && !model.IsLocked && !seasonPass.IsPremiumFlowActive && !seasonPass.IsRewardClaimFlowActive
        && !multiOffers.IsAnyComingBack && !rush.IsTutorialFlowActive;

    public void Dispose()
    {
        view.OnFTUECompleted -= CompleteFTUE;
        model.OnAvailabilityUpdated -= AvailabilityUpdated;
        end.Cancel();
    }

    /// <summary>
    /// Asks for the introduction. Only the first call's source is reported. After a purchase it is due even if the player can't see the program yet.
    /// </summary>
    public void RequestStart(string source)
    {
        // With IsAvailable false, "level_up" is turned down but "purchase" is accepted.
        bool isDue = model is { IsFeatureEnabled: true, IsFTUECompleted: false } && (model.IsAvailable || source == SOURCE_AFTER_PURCHASE);
        // While a run waits, further requests are dropped together with their source. A run that
        // has failed counts as completed too, so a later request can try again.
        if (isDue && introduction.IsCompleted)
            (introduction = StartFTUE(source)).Forget("Introducing the loyalty program");
    }

    private void AvailabilityUpdated(LoyaltyAvailabilityChangeReason reason)
    {
        if (reason == LoyaltyAvailabilityChangeReason.LevelUp)
            RequestStart(SOURCE_LEVEL_UP);
    }

    private async Task StartFTUE(string source)
    {
        // The conditions must hold at both ends of the delay. If they are met at second 10 and a
        // popup opens at 10.5, the check at second 11 fails and the waiting begins anew.
        do
        {
            await host.Clock.WaitWhile(() => !MayStart, end.Token);
            await host.Clock.Delay(CONDITIONS_CONFIRMATION_DELAY, end.Token);
        }
        while (!MayStart);

        try
        {
            await view.OpenEntryPopupAndStartFTUE(FTUE_DURATION, source);
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            // Reports the failure and still lets the task fail, so that Forget gets the exception
            // too. A cancellation passes by unreported.
            LoyaltyTelemetryHandler.SendErrorEvent(LoyaltyTelemetryHandler.START_FTUE_ERROR, failure);
            throw;
        }
    }

    private void CompleteFTUE()
    {
        // Set before the server has answered, so RequestStart refuses further introductions in
        // this run even if saving fails.
        model.IsFTUECompleted = true;
        TellServer().Forget("Saving that the loyalty program was introduced");
    }

    private async Task TellServer()
    {
        try
        {
            await client.CompleteLoyaltyFTUE();
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            LoyaltyTelemetryHandler.SendErrorEvent(LoyaltyTelemetryHandler.COMPLETE_FTUE_ERROR, failure);
            throw;
        }
    }
}
