using Kestrane.Ombrix;
using Kestrane.Tolvik;
using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Tarnhold;

/// <summary>The way back from the board: grants the prizes, and opens the golden board after the first one.</summary>
public sealed partial class DiceEventsManager
{
    private const string PRIZE_POPUP_ID = "diceEventPrizePopup", GRAND_PRIZE_POPUP_ID = "diceEventGrandPrizePopup";
    private const string UNLOCK_GB_POPUP_ID = "diceEventUnlockGoldenBoardPopup";

    /// <summary>Whether the badge and the popups show the golden board. This changes only when the player has seen it open.</summary>
    private bool isGoldenBoardShown;

    /// <summary>The player wants to go to the golden board at once.</summary>
    private bool isGoldenBoardWaiting;

    /// <summary>The prizes of one or more visits that aren't granted yet.</summary>
    public PrizeBank PrizesToGrant { get; } = new(new HashSet<string> { DiceEvent.CURRENCY_ID, Currencies.DICE_BERRIES });

    public bool HasRewardsToGrant => PrizesToGrant.Items.Count > 0;

    /// <summary>The first board is completed, and the golden one hasn't been opened yet.</summary>
    public bool NeedGoldenBoardTransition => Event is { IsGoldenBoard: true } && !isGoldenBoardShown;

    public bool CanShowGoldenBoardTransition => NeedGoldenBoardTransition && CanPlayOn;

    /// <summary>Who completes the first board after the event's end can still play the throws that are left.</summary>
    private bool CanPlayOn => IsAvailable() || scene.HasThrows;

    public async Task<PopUp?> RenderPrizePopup()
    {
        if (await Frame.Router.popUps.FindAsync(PRIZE_POPUP_ID) is not DiceEventPrizePopup popup)
            return null;

        await popup.Render(DescribeWon(), "Great work!", showLogo: true, showHintText: false);
        await popup.ShowPictures(Images);
        return GrantOnceClosed(popup);
    }

    public async Task<PopUp?> RenderGrandPrizePopup()
    {
        if (await Frame.Router.popUps.FindAsync(GRAND_PRIZE_POPUP_ID) is not DiceEventGrandPrizePopup popup)
            return null;

        await popup.Render(DescribeWon(), "Event Completed", showRibbon: false, showConfetty: true);
        await popup.ShowPictures(Images);
        return GrantOnceClosed(popup);
    }

    /// <summary>Opens the golden board. Every button of the popup leads there.</summary>
    public async Task<PopUp?> ChangeToGoldenBoard()
    {
        isGoldenBoardShown = true;
        badge.ShowBoard(isGolden: true);
        badge.GoldenIntroductionStart();
        await Event!.RefreshEventSceneGae();
        SendGoldenBoardJoined();
        if (await Frame.Router.popUps.FindAsync(UNLOCK_GB_POPUP_ID) is not TimedNote popup)
            return null;

        if (IsAvailable())
            popup.countdown.StartTimer(Event.GetSecondsRemaining(Player.ServerTime));
        else
            popup.countdown.StopTimer(hideTimer: true);
        await popup.ShowPictures(Images);
        return popup.OnceClosed(() => isGoldenBoardWaiting = scene.ShowGoldenIntroduction = CanPlayOn);
    }

    /// <summary>Called when the player is back on the main board. Ends when everything is granted.</summary>
    internal async Task ComeBack()
    {
        RenderBadge();
        EventType moment = GetSceneQuitEvent();
        Tell(new Moment(moment, EventId: LiveopsID));
        await Frame.Router.popUps.WaitForChain(moment);

        // The popups grant the prizes. If one of them has failed, they are granted here.
        if (HasRewardsToGrant)
            await Grant();
        isGoldenBoardShown |= Event is { IsGoldenBoard: true };
    }

    private EventType GetSceneQuitEvent()
    {
        if (NeedGoldenBoardTransition)
            return EventType.DiceGoldenBoardTransition;
        if (!Event!.IsGoldenBoard)
            return Event.IsCompleted ? EventType.CompleteDice : EventType.BackFromRegularDice;
        if (Frame.Preferences.GetInt(DICE_FIRST_EXIT_GOLDEN_KEY) == 0)
            return EventType.BackFromGoldenDice;

        Frame.Preferences.SetInt(DICE_FIRST_EXIT_GOLDEN_KEY, 0);
        return EventType.FirstReturnFromGoldenDice;
    }

    private Dictionary<string, object?> DescribeWon() =>
        PrizeManager.CreatePrizesDictionary(PrizesToGrant, Player.GetLevel(), setValue: true, includeGiftPrizes: true);

    /// <summary>Grants the prizes when the popup is closed. The next popup waits until then.</summary>
    private PopUp GrantOnceClosed(PopUp popup) => Frame.Router.popUps.HoldOnceClosed(popup, Grant, "Granting the picnic's prizes");

    /// <summary>Grants the prizes, and forgets them even after a failure, so that they are never granted twice.</summary>
    private async Task Grant()
    {
        try
        {
            await Frame.Prizes.GrantPrizes(PrizesToGrant, RewardGainSource.Dice);
        }
        finally
        {
            PrizesToGrant.Clear();
        }
    }
}
