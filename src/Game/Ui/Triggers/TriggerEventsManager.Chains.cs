using Kestrane.Ombrix;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>What each moment leads to.</summary>
public sealed partial class TriggerEventsManager
{
    private const string PILLAR_COLLECTABLE = "pillar_collectable";

    /// <summary>Behind the name of a moment: its offer was left by the cross. Few moments have such a sequel.</summary>
    private const string NO_PURCHASE = "NoPurchase";

    /// <summary>What follows when a currency doesn't suffice.</summary>
    internal static IReadOnlyDictionary<string, EventType> OutOf { get; } = new Dictionary<string, EventType>
    {
        [Currencies.STEPS] = EventType.OutOfSteps,
        [Currencies.COINS] = EventType.OutOfCoins,
        [Currencies.GEMS] = EventType.OutOfGems,
    };

    /// <summary>An island was completed, and the player hasn't come to the next one yet.</summary>
    private bool levelComplete;

    /// <summary>Once, when the board is there.</summary>
    public async Task AppLoad()
    {
        await router!.popUps.ActivatePopupsFromEvent(EventType.AppLoad, null, "");
        OnAppLoadEventEnd.Raise();
    }

    /// <summary>Of the main menu. Whoever selects the board's tab with popups of their own takes this listener away meanwhile.</summary>
    public void OnTabSelected(MenuTab tab)
    {
        // The first time is the start of the game, which has popups of its own.
        if (tab.id == MenuTabConstants.GAME_TAB_NAME)
            OnGameTabSelected(withEvents: tab.counterSelected != 1).Forget("Showing what follows a return to the board");
    }

    /// <summary>On the board of a new level.</summary>
    public async Task OnGameTabSelectedWithLevelUp()
    {
        await EventActivation(EventType.GameEntered);
        await TryActivateLevelAchieved();
        OnGameTabSelectedAfterPopups.Raise();
    }

    /// <summary>Once for each island that was completed.</summary>
    public async Task TryActivateLevelAchieved()
    {
        if (!levelComplete)
            return;

        levelComplete = false;
        await EventActivation(EventType.LevelAchieved);
    }

    /// <summary>Shows the popups of that moment, and ends after the last one. Whatever fails in them, the game goes on.</summary>
    private async Task EventActivation(
        EventType eventType, Dictionary<string, object?>? properties = null, bool closeAllPopups = false, string eventId = "")
    {
        try
        {
            foreach (IHoldsMoments holder in holders)
                await holder.WaitUntilFree(eventType);

            // Only what a finished island gives is shown in any case.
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

    /// <summary>A turn that has just begun may have taken the last steps: that is no reason to complain.</summary>
    private void CheckOutOfSteps()
    {
        if (!board.IsTurnInProgress)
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
