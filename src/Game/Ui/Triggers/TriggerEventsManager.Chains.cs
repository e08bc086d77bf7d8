using Kestrane.Ombrix;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>The popups that each event leads to.</summary>
public sealed partial class TriggerEventsManager
{
    private const string PILLAR_COLLECTABLE = "pillar_collectable";

    /// <summary>The suffix of events that follow when the player has closed an offer without buying. Few events have one.</summary>
    private const string NO_PURCHASE = "NoPurchase";

    /// <summary>The event that follows when a currency runs out.</summary>
    internal static IReadOnlyDictionary<string, EventType> OutOf { get; } = new Dictionary<string, EventType>
    {
        [Currencies.STEPS] = EventType.OutOfSteps,
        [Currencies.COINS] = EventType.OutOfCoins,
        [Currencies.GEMS] = EventType.OutOfGems,
        [Currencies.ROCKETS] = EventType.OutOfRockets,
        [Currencies.SHOVELS] = EventType.OutOfShovels,
        [Currencies.PICKAXES] = EventType.OutOfDynamites,
        [Currencies.TRAIL_SPINS] = EventType.OutOfSpinTokens,
        [Currencies.PARTNERS_SPINS] = EventType.OutOfPartnersSpinTokens,

        // The golden board has a moment of its own, which its scene tells.
        [Currencies.DICE_THROWS] = EventType.OutOfDiceRolls,
    };

    /// <summary>An island was completed, and the player hasn't moved to the next one yet.</summary>
    private bool levelComplete;

    /// <summary>Called once, when the board is loaded.</summary>
    public async Task AppLoad()
    {
        await router!.popUps.ActivatePopupsFromEvent(EventType.AppLoad, null, "");
        OnAppLoadEventEnd.Raise();
    }

    /// <summary>
    /// Handles the tabs of the main menu. Callers that select the board's tab and show their own popups remove this listener meanwhile.
    /// </summary>
    public void OnTabSelected(MenuTab tab)
    {
        // The first selection is the start of the game, which has its own popups.
        if (tab.id == MenuTabConstants.GAME_TAB_NAME)
            OnGameTabSelected(withEvents: tab.counterSelected != 1).Forget("Showing what follows a return to the board");
    }

    /// <summary>Called on the board of a new level.</summary>
    public async Task OnGameTabSelectedWithLevelUp()
    {
        await EventActivation(EventType.GameEntered);
        await TryActivateLevelAchieved();
        OnGameTabSelectedAfterPopups.Raise();
    }

    /// <summary>Has an effect once for each completed island.</summary>
    public async Task TryActivateLevelAchieved()
    {
        if (!levelComplete)
            return;

        levelComplete = false;
        await EventActivation(EventType.LevelAchieved);
    }

    public async Task WaitForTurn()
    {
        while (router.Exists() && !board.IsBetweenTurns)
            await host.Clock.NextFrame(router.UntilDestroyed);
    }

    /// <summary>Shows the popups that follow an event, and completes after the last one. Errors in them are reported, and the game goes on.</summary>
    private async Task EventActivation(
        EventType eventType, Dictionary<string, object?>? properties = null, bool closeAllPopups = false, string eventId = "")
    {
        try
        {
            // While a ceremony holds the popups back, the player may build on. They would then open over a bridge, or over a raid.
            bool comesBetweenTurns = board.IsBetweenTurns;
            foreach (IHoldsMoments holder in holders)
                await holder.WaitUntilFree(eventType);
            if (comesBetweenTurns)
                await WaitForTurn();

            if ((isLiteMode && eventType != EventType.IslandComplete) || !router.Exists())
                return;

            OnActivation.Raise(eventType);
            if (closeAllPopups)
                await router.popUps.CloseAllOpenPopups();

            await router.popUps.ActivatePopupsFromEvent(eventType, properties, eventId);
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            host.Report($"The popups of {eventType}", failure);
        }
    }

    private async Task OnGameTabSelected(bool withEvents)
    {
        if (withEvents)
            await EventActivation(EventType.GameEntered);

        OnGameTabSelectedAfterPopups.Raise();
    }

    /// <summary>A running turn may have used the last steps, or bring new ones, so the check waits for its end.</summary>
    private void CheckOutOfSteps()
    {
        if (board.IsBetweenTurns)
            TellOutOfSteps().Forget("Telling that energy is missing");
    }

    private async Task OnTurnEnded()
    {
        await TellOutOfSteps();
        await EventActivation(EventType.TurnEnded, new() { [PILLAR_COLLECTABLE] = board.LastPillarCollectableId });
    }

    private async Task TellOutOfSteps()
    {
        if (!router!.buildButton.IsAutoPlayOn && player.GetSteps() < game.bet.value)
            await OnEventInsufficientFund(Currencies.STEPS, 0);
    }

    private async Task OnEventInsufficientFund(string currency, long missing)
    {
        if (OutOf.TryGetValue(currency, out EventType eventType))
            await EventActivation(eventType, new() { [currency] = missing }, closeAllPopups: true);
    }

    private void PopupOpens(PopUp popup, EventType eventType)
    {
        if (popup is not CommercialPopup || !Enum.TryParse(eventType + NO_PURCHASE, out EventType sequel))
            return;

        popup.OnDeactivateClose += PopupClose;

        void PopupClose(bool isLeft)
        {
            popup.OnDeactivateClose -= PopupClose;
            if (isLeft)
                Activate(sequel);
        }
    }
}
