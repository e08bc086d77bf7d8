using Kestrane.Ombrix;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>The ceremonies in which duels begin and end. Each task ends when the player has seen the ceremony.</summary>
public sealed partial class DuelEventsView
{
    private const float SECONDS_TO_SEE_WIN = 1.4f, SECONDS_TO_SEE_LOSS = 0.9f, LAST_SECOND = 1f;
    private const string AVATARS = "Avatar/", CELEBRATED = "DuelCelebrated", EXPLAINED = "DuelExplained";
    private const string REWARD_CLAIM_POPUP_ID = "prize", REWARD_GRAND_CLAIM_POPUP_ID = "grand_prize_collect_popup";

    private static readonly string[] crowd = [AVATARS + "cat", AVATARS + "bear", AVATARS + "panda", AVATARS + "rabbit", AVATARS + "tiger"];

    /// <summary>The balances before the server pays the grand prize, which it does as soon as the last win is acknowledged.</summary>
    private Dictionary<string, long>? bankOfGrandPrize;

    /// <summary>The popup behind the ceremony. It closes for a while when a prize opens a popup or a scene of its own.</summary>
    public DuelForceCeremonyPopup? CeremonyPopup { get; set; }

    public async Task UnlockBadge()
    {
        IsKeptLocked = false;
        badge.Lock(false);
        badge.Beat();
        await badge.Clock.GameDelay(LAST_SECOND, badge.UntilDestroyed);
    }

    public async Task PlayMatchmaking(string startSource)
    {
        IsPutOff = false;
        bool isFirstTime = !duelEvent.TutorialCompleted;
        SendWorldOpened(isFirstTime ? "ftue" : "auto_first_duel");
        await RenderBadge();
        panel.GetReady(GetDuelProgressData());
        await ShowStage();
        DuelParticipantDto? rival = CurrentState?.next_opponent;
        await panel.PlayMatchmaking(crowd, rival?.display_name ?? "?", rival?.avatar_url);
        if (isFirstTime)
        {
            analyticsManager.SendFtueStarted(startSource);
            await panel.PlayLesson(duelEvent.TargetWins, duelEvent.IsStreak);
            duelEvent.TutorialCompleted = true;
            if (!DuelMockService.MocksActive)
                frame.Client.CompleteLiveopsTutorial(DuelEventsManager.DUEL_LIVEOPS).Forget("Telling that duels were explained");
            analyticsManager.SendFtueEnded();
        }

        // This is needed when the player puts the first duel off and comes back to it, too.
        if (StateType != DuelStateType.EventLaunch || frame.Preferences.GetText(EXPLAINED) == duelEvent.UninqueId)
            return;

        frame.Preferences.SetText(EXPLAINED, duelEvent.UninqueId);
        await Explain(isAuto: true);
    }

    /// <summary>
    /// Asks the player to start the duel. Closing the question, or pressing the build button or a tab, puts the duel off; the badge leads
    /// back to it. Whoever has pressed a tab during the rules isn't asked any more.
    /// </summary>
    public async Task AskForStart(CancellationToken untilCancelled)
    {
        panel.GetReady(GetDuelProgressData());
        int seconds = Math.Min(duelEvent.DuelDurationSeconds, duelEvent.GetSecondsRemaining(frame.Player.ServerTime));
        IsPutOff = IsPutOff || !await HearLockedPresses(refusal => panel.AskForStart(seconds, untilCancelled, refusal));
        if (!IsPutOff)
            return;

        SendWorldClosed("badge_closed");
        await panel.Hide();
        await RenderBadge();
    }

    public async Task PlayWinCelebration()
    {
        // The win may have been celebrated without the server having received the acknowledgement.
        string seen = $"{duelEvent.UninqueId}_{CurrentState?.duel?.id}";
        if (frame.Preferences.GetText(CELEBRATED) != seen)
            await CelebrateWin(seen);
        bankOfGrandPrize = frame.Player.virtualCurrency;
    }

    public async Task PlayLoseCelebration()
    {
        await PlayResult(isWon: false);
        await panel.Clock.GameDelay(SECONDS_TO_SEE_LOSS, panel.UntilDestroyed);
        CurrentState!.duel!.acknowledged = true;
        ResolveServerState(CurrentState);
    }

    public async Task PlayCompletionCelebration()
    {
        await ShowStage();
        panel.Say("Champion!");
        await panel.milestonesPanelView.grandPrizeView.BigJoy();
        if (duelEvent.GrandPrize is { } prize)
        {
            await Grant(frame.Catalog.GetValidPrize(prize), "duelGrandPrizeCompleted", REWARD_GRAND_CLAIM_POPUP_ID, bankOfGrandPrize);
            analyticsManager.SendEventGrandPrizeCollected();
        }

        IsGrandPrizePending = false;
        await panel.Hide();
        SendWorldClosed("event_completed");
        badge.Close();
    }

    public async Task PlayEventEnd()
    {
        if (!badge.SceneObject.IsActiveInScene)
            return;

        if (panel.IsShowing)
        {
            panel.Say("Time's up!");
            await panel.Clock.GameDelay(LAST_SECOND, panel.UntilDestroyed);
            await panel.Hide();
            SendWorldClosed("badge_closed");
        }

        badge.Beat();
        await badge.Clock.GameDelay(LAST_SECOND, badge.UntilDestroyed);
        badge.Close();
    }

    /// <summary>True when the player wants to rest.</summary>
    public async Task<bool> TryRest(CancellationToken untilCancelled)
    {
        await ShowStage();
        bool isAfterWin = DuelUtils.ParseDuelResultType(CurrentState) == DuelResultType.Win;
        bool isResting = await panel.AskForRest(isAfterWin, CurrentState!.wins, untilCancelled);
        panel.ShowStreak();
        if (isResting)
        {
            SendWorldClosed("rest_chosen");
            await panel.Hide();
            await RenderBadge();
        }
        else
        {
            CurrentState!.next_action = DuelNextAction.START_DUEL;
            StateType = ResolveState(CurrentState);
        }
        return isResting;
    }

    /// <summary>
    /// True when the player has paid to keep the streak. During the payment the other buttons are locked. The offer ends when no other duel fits
    /// into the event.
    /// </summary>
    public async Task<bool> TryRestoreStreak(ShopItem offer, CancellationToken untilCancelled)
    {
        (string currency, long price) = offer.VirtualCurrencyPrices.FirstOrDefault();
        await ShowStage();
        await panel.milestonesPanelView.Shake();
        string? words = shopManager.FindPriceInWords(offer);
        if (words == null)
            panel.ShowLoseStreak(CurrentState!.wins, currency, price, frame.Catalog.GetCurrencyDynamicImages(currency));
        else
            panel.ShowLoseStreak(CurrentState!.wins, words);

        bool isPaying = false;
        var answer = new TaskCompletionSource<bool>();
        Action decline = () => answer.TrySetResult(false), accept = () => Buy().Forget("Saving a streak");
        panel.restoreDeclineButton.OnClick.Add(decline);
        panel.restoreAcceptButton.button.OnClick.Add(accept);
        try
        {
            using var either = CancellationTokenSource.CreateLinkedTokenSource(untilCancelled, panel.UntilDestroyed);
            await panel.Clock.WaitWhile(() => !answer.Task.IsCompleted && (isPaying || HasTimeForDuel), either.Token);
            return answer.Task.IsCompleted && await answer.Task;
        }
        finally
        {
            panel.restoreDeclineButton.OnClick.Remove(decline);
            panel.restoreAcceptButton.button.OnClick.Remove(accept);
            panel.ShowStreak();
        }

        async Task Buy()
        {
            if (words == null && frame.Player.FindMissing(currency, price) is > 0 and var missing)
            {
                panel.ShowShortage($"{missing} missing");
                return;
            }

            SetInteractable(false);
            try
            {
                if (await shopManager.Buy(offer.ID, PrizeSource.Duel) == PurchaseEnd.Bought)
                    answer.TrySetResult(true);
                else if (shopManager.FindPriceInWords(offer) is { } wordsNow)
                    panel.restoreAcceptButton.Render(wordsNow);
            }
            finally
            {
                SetInteractable(true);
            }
        }

        void SetInteractable(bool isInteractable)
        {
            panel.restoreDeclineButton.IsInteractable = panel.restoreAcceptButton.button.IsInteractable = isInteractable;
            isPaying = !isInteractable;
        }
    }

    /// <summary>Lets a question of the panel hear presses on the build button and the tabs, which are locked during a ceremony.</summary>
    private async Task<bool> HearLockedPresses(Func<SceneEvent, Task<bool>> ask)
    {
        var press = new SceneEvent();
        void ChooseTab(MenuTab tab)
        {
            IsPutOff |= IsCeremonyRunning;
            press.Raise();
        }

        frame.Router.buildButton.OnButtonDownNotInteractable.Add(press.Raise);
        frame.Router.menuTabs.OnTabClickedNotInteractable.Add(ChooseTab);
        try
        {
            return await ask(press);
        }
        finally
        {
            frame.Router.buildButton.OnButtonDownNotInteractable.Remove(press.Raise);
            frame.Router.menuTabs.OnTabClickedNotInteractable.Remove(ChooseTab);
        }
    }

    private async Task CelebrateWin(string seen)
    {
        await PlayResult(isWon: true);
        await panel.Clock.GameDelay(SECONDS_TO_SEE_WIN, panel.UntilDestroyed);
        if (CurrentMission is { } mission)
        {
            // After a restart the balances already hold the prize, but the player hasn't seen it yet.
            await Grant(
                frame.Catalog.GetValidPrize(mission.PrizeBundle, mission.BackupPrizeBundle), "duelStepCompleted", REWARD_CLAIM_POPUP_ID, bankOfDuel);
            analyticsManager.SendDuelRewardsCollected(mission);
        }

        frame.Preferences.SetText(CELEBRATED, seen);
        ShowWins();
        await panel.Clock.GameDelay(LAST_SECOND, panel.UntilDestroyed);
    }

    private async Task PlayResult(bool isWon)
    {
        analyticsManager.SendDuelEnd(CurrentMission, GetDuelProgressData());
        if (panel.IsShowing)
            SendWorldClosed("badge_closed");
        ShowRival();
        panel.GetReady(GetDuelProgressData());
        panel.milestonesPanelView.Render((CurrentState?.wins ?? 0) - (isWon ? 1 : 0), duelEvent.TargetWins, DescribePrizes());
        await ShowStage();
        SendWorldOpened("duel_ended");
        await panel.PlayEnd(isWon);
        badge.ToggleBadge(show: false, 0);
    }

    private Task ShowStage()
    {
        // After a restart, the panel is still empty.
        if (!panel.IsShowing)
            panel.GetReady(GetDuelProgressData());
        panel.eventTimerView.StartTimer(duelEvent.GetSecondsRemaining(frame.Player.ServerTime));
        return panel.Show();
    }

    /// <summary>Shows and grants a prize that the server has already paid.</summary>
    /// <param name="bankWhenPaid">The balances before the payment; null when the current ones are known to hold the prize.</param>
    private async Task Grant(CatalogItem prize, string source, string popupId, Dictionary<string, long>? bankWhenPaid)
    {
        await frame.Bars.Show(Describe(prize), popupId: popupId);

        // Packs and tickets of a prize from before the game's start are among those that the start uses up.
        if (bankWhenPaid == null)
            return;

        if (CeremonyPopup is { } popup && prize.IsContainingClosingItem())
            await popup.RunTemporarilyClosed(frame.Router.popUps, MakeRoom);
        else
            await MakeRoom();

        // A ticket opens a game in a scene of its own.
        async Task MakeRoom()
        {
            if (!prize.BundleItems.Exists(item => item.ItemClass == MiniGamesManager.TICKET))
            {
                await Give();
                return;
            }

            await panel.Hide();
            await new MainBoardSceneGate(frame.Router.transitions).RunAndWaitForSceneReturn(Give);
            await panel.Show();
        }

        async Task Give()
        {
            await frame.Prizes.GrantPrizes(prize, duelEvent.VcMultipliersId, RewardGainSource.Duel, source: source, sourceId: duelEvent.Id);
            await frame.Prizes.CheckBank(bankWhenPaid);
        }
    }
}
