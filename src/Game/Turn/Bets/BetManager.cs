using System.Globalization;
using Kestrane.Ombrix;
using Kestrane.Tolvik;
using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Tarnhold;

/// <summary>
/// Manages the bets of the main board: from which level on they can be chosen, how they change, and what the player is told about it.
/// </summary>
public sealed class BetManager : ILiteModeHandler, IUnlockableManager, IDisposable
{
    public const string BET_UNLOCKED_KEY = "bet_unlocked";

    // Players' devices have stored these spellings, and layouts use them.
    public const string HIGHER_BET_AVA_PREFS_KEY = "higerBetAvailable";
    private const string HIGHER_BET_AVA_POPUP_ID = "higerBetAvailablePopup";
    private const string LOCKED_BET_POPUP_ID = "loackedBet";
    private const string UPDATE_BET_POPUP_ID = "updateBet";
    private const string BET_INTRO_POPUP_ID = "betIntroPopup";

    /// <summary>After the player has lowered the bet, higher bets aren't announced for this time.</summary>
    private static readonly TimeSpan rest = TimeSpan.FromHours(1);

    private readonly Tolvik.Game game;
    private readonly Player player;
    private readonly GameHost host;
    private Router? router;
    private Bet? announcedBet;
    private bool isLiteMode;

    /// <summary>The message about a higher bet waits until no popup is open.</summary>
    private bool isWaitingToTell;

    /// <summary>The player has neither played nor chosen a bet since the start of the game, when energy for the time away may still arrive.</summary>
    private bool isFresh;

    private string? boosterTable;
    private DateTimeOffset restsUntil;

    public BetManager(Tolvik.Game game, Player player, GameHost host)
    {
        this.game = game;
        this.player = player;
        this.host = host;
    }

    private enum BetStatus
    {
        /// <summary>The player's level is too low even to see the bet button.</summary>
        Inactive,
        Locked,
        Available
    }

    // Bets aren't an event, so the server sends nothing that could raise this.
    event Action? IUnlockableManager.OnInitComplete { add { } remove { } }

    public int StartingLevelAvailable => game.bet.StartingLevelAvailable;
    public UnlockId UnlockId => UnlockId.Bet;
    public string UnlockPlayerPrefsKey => BET_UNLOCKED_KEY;
    int? IUnlockableManager.StartingLevelAvailable => StartingLevelAvailable;
    bool IUnlockableManager.IsEventActive => BetIsAvailable();
    private bool isBoosterActive => boosterTable != null;

    public bool BetIsAvailable() => GetStatus() == BetStatus.Available;

    /// <summary>Whether there is anything to explain: on levels with a single bet, there isn't.</summary>
    public bool CanChoose() => BetIsAvailable() && game.bet.IsChoice;

    /// <summary>Call this when the board has its bet.</summary>
    public void OnSceneLoaded(Router router)
    {
        Dispose();
        this.router = router;
        router.betButton.OnClick.Add(BetClicked);
        router.betButton.OnLockedClick.Add(LockedClick);
        router.menuTabs.OnTabSelected.Add(ShowBetButtonOnBoard);
        player.OnStepsChanged.Add(StepsChanged);
        player.OnIsInTutorialChange += FollowTutorial;

        // The device may remember the bet of another player, who had reached a higher level.
        isFresh = BetIsAvailable();
        if (!isFresh)
            game.bet.ResetToMinimum();

        // Bets that were available before this start aren't announced.
        router.popUps.ContinueWithAfterEvent(player.IsInTutorial ? EventType.TutorialCompleted : EventType.AppLoad, AnnounceHigherBets);
        RenderBetButton();
        UpdateBetButton();
    }

    /// <summary>Applies the bets of the new level.</summary>
    public void LevelChanged()
    {
        int before = game.bet.value;
        TakeTable(keepsBet: true);
        UpdateBetButton();
        if (game.bet.value > before)
            TellOfRaisedBet().Forget("Telling that the level's smallest bet is higher");
    }

    public Task EnterLiteMode()
    {
        isLiteMode = true;
        game.bet.ResetToMinimum();
        router?.betButton.Hide();
        return Task.CompletedTask;
    }

    public Task ExitLiteMode()
    {
        isLiteMode = false;
        RaiseBetToSmallest();
        game.bet.UpdateType(player.GetSteps(), isBoosterActive: false);
        RenderBetButton();
        UpdateBetButton();
        return Task.CompletedTask;
    }

    /// <summary>Uses the booster's bets while it lasts.</summary>
    public void ActivateBooster(string table)
    {
        if (!isBoosterActive)
            ChangeBets(table);
    }

    public void DeactivateBooster()
    {
        if (isBoosterActive)
            ChangeBets(null);
    }

    /// <summary>Selects the smallest bet, because the player's steps no longer pay for the current one.</summary>
    public void ChooseSmallestBet()
    {
        isFresh = false;
        while (game.bet.value > game.bet.GetPossibleBets(player.GetSteps())[0])
            game.bet.Increase(player.GetSteps(), isBoosterActive);

        restsUntil = host.Clock.Provider.GetUtcNow() + rest;
        host.Preferences.Delete(HIGHER_BET_AVA_PREFS_KEY);
        RenderBetButton();
    }

    /// <summary>Fills the popup about a higher bet; the caller opens it.</summary>
    public async Task<PopUp?> RenderHigerBetPopupOnEvent() => await FillPopup(HIGHER_BET_AVA_POPUP_ID, game.bet.value);

    /// <summary>Fills the popup that explains bets. When it closes, the player can choose them.</summary>
    public async Task<PopUp?> RenderBetPopupPopupOnEvent()
    {
        SendEvent("bet_unlocked_popup");
        if (await router!.popUps.FindAsync(BET_INTRO_POPUP_ID) is not BetIntroPopup popup)
            return null;

        popup.Render(game.bet.GetPossibleBets(player.GetSteps()));
        return popup.OnceClosed(() =>
        {
            host.Preferences.SetInt(BET_UNLOCKED_KEY, 1);
            host.Preferences.Save();
            Unlock().Forget("Unlocking the bets");
        });
    }

    /// <summary>Skips the explanation for players who know bets from another device.</summary>
    public void SkipIntroduction()
    {
        host.Preferences.SetInt(BetPopUpPredicate.SEEN_KEY, 1);
        host.Preferences.SetInt(BET_UNLOCKED_KEY, 1);
        router!.betButton.Lock(false);
    }

    /// <summary>The unlock bar and the popup that explains the bets both unlock the button; only the first one shows it.</summary>
    public async Task Unlock()
    {
        if (!router!.betButton.IsLocked)
            return;

        await router.betButton.ShowUnlocking();
        router.betButton.Lock(false);
    }

    public void Dispose()
    {
        player.OnStepsChanged.Remove(StepsChanged);
        player.OnIsInTutorialChange -= FollowTutorial;
        announcedBet?.OnHigherBetAvailable -= ShowHigerBetAvailablePopup;
        announcedBet = null;
        router = null;
    }

    /// <summary>In the tutorial each bridge costs 1, whatever its level allows: the server counts with that at the end.</summary>
    private BetStatus GetStatus() =>
        player.IsInTutorial ? BetStatus.Inactive
        : player.GetLevel() >= game.bet.StartingLevelAvailable ? BetStatus.Available
        : player.GetLevel() >= game.bet.LockStartingLevel ? BetStatus.Locked
        : BetStatus.Inactive;

    private void FollowTutorial(bool isInTutorial) => LevelChanged();

    private void UpdateBetButton()
    {
        ShowBetButtonOnBoard(router!.menuTabs.GetCurrentTab());
        router.betButton.Lock(!BetIsAvailable() || (game.bet.IsChoice && host.Preferences.GetInt(BET_UNLOCKED_KEY) == 0));
    }

    private void RenderBetButton() =>
        router!.betButton.Render(game.bet);

    /// <param name="table">The booster's table, or null when the booster has ended.</param>
    private void ChangeBets(string? table)
    {
        boosterTable = table;
        TakeTable(keepsBet: table == null);
        if (!isLiteMode)
            ShowNewBet().Forget("Showing the new bet");
    }

    /// <summary>Shows the bet that a booster has changed. Boosters can begin and end while the player is in a raid.</summary>
    private async Task ShowNewBet()
    {
        Router hud = router!;
        await host.Clock.WaitWhile(() => hud.IsCovered, hud.UntilDestroyed);
        await OpenPopup(UPDATE_BET_POPUP_ID, game.bet.value);
    }

    /// <summary>Shows the bet when the player has come from the finished island to the board.</summary>
    private async Task TellOfRaisedBet()
    {
        Router hud = router!;
        await host.Clock.WaitWhile(() => hud.menuTabs.GetCurrentTab()?.id != MenuTabConstants.GAME_TAB_NAME || IsCovered(), hud.UntilDestroyed);
        await OpenPopup(UPDATE_BET_POPUP_ID, game.bet.value);
    }

    private void TakeTable(bool keepsBet)
    {
        game.ChangeBets(player.GetSteps(), player.GetLevel(), player.IsInTutorial, boosterTable, keepsBet);
        RaiseBetToSmallest();
        game.bet.UpdateType(player.GetSteps(), isBoosterActive);
        if (announcedBet != null)
            AnnounceHigherBets();

        RenderBetButton();
    }

    /// <summary>In lite mode, and before the player can choose bets, each bridge costs 1.</summary>
    private void RaiseBetToSmallest()
    {
        if (!isLiteMode && BetIsAvailable())
            game.bet.RaiseToSmallest();
    }

    private void AnnounceHigherBets()
    {
        announcedBet?.OnHigherBetAvailable -= ShowHigerBetAvailablePopup;
        announcedBet = game.bet;
        announcedBet.OnHigherBetAvailable += ShowHigerBetAvailablePopup;
    }

    private void StepsChanged(int amount)
    {
        isFresh &= amount >= 0;
        if (isLiteMode)
            return;

        if (isFresh && !isBoosterActive)
            game.bet.Recall(player.GetSteps());
        game.bet.CheckForNewMaxBetAvailable(player.GetSteps());
        if (isBoosterActive)
            game.bet.UpdateType(player.GetSteps(), isBoosterActive);
        RenderBetButton();
    }

    private void ShowBetButtonOnBoard(MenuTab? selected)
    {
        if (!isLiteMode)
            router!.betButton.SceneObject.SetActive(
                selected is null or { id: MenuTabConstants.GAME_TAB_NAME } && GetStatus() != BetStatus.Inactive);
    }

    private void BetClicked()
    {
        isFresh = false;
        SendEvent("bet_option_clicked");
        int before = game.bet.value;
        game.bet.Increase(player.GetSteps(), isBoosterActive);
        if (game.bet.value != before)
            SendEvent("bet_option_changed");
        if (isBoosterActive && game.bet.CheckIfMaxBet(player.GetSteps(), game.bet.value))
            router!.betButton.OnMaxBet.Raise();

        RenderBetButton();
        OpenPopup(UPDATE_BET_POPUP_ID, game.bet.value).Forget("Showing the new bet");
    }

    private void LockedClick()
    {
        SendEvent("locked_bet_button_clicked");
        OpenPopup(LOCKED_BET_POPUP_ID, game.bet.StartingLevelAvailable).Forget("Telling from which level on there are bets");
    }

    private void ShowHigerBetAvailablePopup(int higherBet)
    {
        bool isUnlocked = host.Preferences.GetInt(BET_UNLOCKED_KEY) == 1;
        if (!BetIsAvailable() || !isUnlocked || game.bet.value >= higherBet || host.Clock.Provider.GetUtcNow() < restsUntil)
            return;

        if (router!.menuTabs.GetCurrentTab()?.id == MenuTabConstants.GAME_TAB_NAME && router.transitions.IsGameSceneActive())
        {
            TellOfHigherBet(higherBet).Forget("Announcing a higher bet");
            return;
        }

        // The player is told of the higher bet when they return to the board.
        host.Preferences.SetInt(HIGHER_BET_AVA_PREFS_KEY, higherBet);
        host.Preferences.Save();
    }

    /// <summary>
    /// Tells the player about a higher bet. Waits until they can tap it: while anything lies over the board, the message would cover that, and on
    /// the way from one board of an event to the next, the button takes no presses.
    /// </summary>
    private async Task TellOfHigherBet(int higherBet)
    {
        if (isWaitingToTell)
            return;

        if (CanTapBet())
        {
            await OpenPopup(HIGHER_BET_AVA_POPUP_ID, game.bet.value);
            return;
        }

        isWaitingToTell = true;
        try
        {
            await host.Clock.WaitWhile(() => !CanTapBet(), router!.UntilDestroyed);
        }
        finally
        {
            isWaitingToTell = false;
        }

        // Meanwhile the player may have chosen that bet, or left the board.
        ShowHigerBetAvailablePopup(higherBet);
    }

    private bool CanTapBet() => !IsCovered() && router!.betButton.clickButton!.IsInteractable;

    private bool IsCovered() => router!.IsCovered || router.popUps.OpenPopups.Any(popup => popup.id != HIGHER_BET_AVA_POPUP_ID);

    private async Task OpenPopup(string id, int number)
    {
        if (await FillPopup(id, number) is { } popup)
            await router!.popUps.Open(popup);
    }

    private async Task<TextPopup?> FillPopup(string id, int number)
    {
        var popup = await router!.popUps.FindAsync(id) as TextPopup;
        popup?.Render(number.ToString(CultureInfo.InvariantCulture));
        return popup;
    }

    private void SendEvent(string name) => Send(
        "bet", name, ("bet_options", string.Join(',', game.bet.GetPossibleBets(player.GetSteps()))), ("current_bet", game.bet.value));
}
