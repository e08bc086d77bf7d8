/*
 * Turns signals from the islands, the board, the menu, lite mode and other features into event
 * types, and starts the popups for each. OnSceneLoaded stores the scene's objects and subscribes
 * the handlers; Dispose takes them off again. Most handlers go through Activate, which starts
 * EventActivation without waiting for it, while Follow also runs a callback at the end. The router
 * doubles as the sign that a scene is attached, and isLiteMode holds back nearly all events while
 * it is set.
 */
using Kestrane.Ombrix;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>
/// Listens to the events of the game, and opens the popups that follow them. Predicates name their events with
/// <see cref="FollowsAttribute"/>.
/// </summary>
public sealed partial class TriggerEventsManager : ILiteModeHandler, IDisposable
{
    private readonly Player player;
    private readonly Tolvik.Game game;
    private readonly IslandsManager islandsManager;
    private readonly LiteModeManager liteModeManager;
    private readonly GameHost host;
    private Router? router;
    private IGamePlayManager board = null!;
    private ITellsMoments[] tellers = [];
    private IHoldsMoments[] holders = [];
    /// <summary>
    /// EventActivation reads this after its waits, so an event that was already waiting when lite
    /// mode began is dropped too. Only IslandComplete passes.
    /// </summary>
    private bool isLiteMode;

    public TriggerEventsManager(
        Player player, Tolvik.Game game, IslandsManager islandsManager, LiteModeManager liteModeManager, GameHost host)
    {
        this.player = player;
        this.game = game;
        this.islandsManager = islandsManager;
        this.liteModeManager = liteModeManager;
        this.host = host;
    }

    /// <summary>Raised before the popups of an event open.</summary>
    public event Action<EventType>? OnActivation;

    /// <summary>Raised when the popups at the start have closed.</summary>
    public event Action? OnAppLoadEventEnd;

    /// <summary>Raised when the player is back on the board and the popups for that have closed.</summary>
    public event Action? OnGameTabSelectedAfterPopups;

    /// <param name="tellers">Features with events of their own.</param>
    /// <param name="holders">Features with ceremonies that mustn't be interrupted.</param>
    public void OnSceneLoaded(
        Router router, IGamePlayManager board, IEnumerable<ITellsMoments> tellers, IEnumerable<IHoldsMoments> holders)
    {
        (this.router, this.board, this.tellers, this.holders) = (router, board, [.. tellers], [.. holders]);
        islandsManager.OnInsufficientFunds += InsufficientFunds;
        islandsManager.OnIslandComplete += IslandCompleted;
        islandsManager.OnNewIslandUnlocked += NewIslandUnlocked;
        liteModeManager.OnLiteModeExit += LiteModeLeft;
        board.OnTurnEnded.Add(TurnEnded);
        router.buildButton.OnButtonClicked += CheckOutOfSteps;
        router.autoPlayBar.OnClick.Add(CheckOutOfSteps);
        router.mainMenu.OnMenuButtonClose.Add(MenuClosed);
        router.menuTabs.OnTabSelected.Add(OnTabSelected);
        router.popUps.OnTriggerPopup += PopupOpens;
        router.popUps.ContinueWithAfterEvent(EventType.AppLoad, AppLoaded);
        // Goes over the stored copy, not the parameter, so that Dispose unsubscribes from the very
        // same objects.
        foreach (ITellsMoments teller in this.tellers)
            teller.OnMoment += Follow;
    }

    public void Dispose()
    {
        // Without a router, OnSceneLoaded hasn't run or Dispose already has. The board may still
        // be null then, and there is nothing to unsubscribe.
        if (router == null)
            return;

        islandsManager.OnInsufficientFunds -= InsufficientFunds;
        islandsManager.OnIslandComplete -= IslandCompleted;
        islandsManager.OnNewIslandUnlocked -= NewIslandUnlocked;
        liteModeManager.OnLiteModeExit -= LiteModeLeft;
        board.OnTurnEnded.Remove(TurnEnded);
        // Subscribed only while a turn's end waits for its rewards. Removing a handler that isn't
        // there does nothing.
        board.OnFinishedGrantingGae -= FindsGranted;
        router.buildButton.OnButtonClicked -= CheckOutOfSteps;
        router.autoPlayBar.OnClick.Remove(CheckOutOfSteps);
        router.mainMenu.OnMenuButtonClose.Remove(MenuClosed);
        router.menuTabs.OnTabSelected.Remove(OnTabSelected);
        router.popUps.OnTriggerPopup -= PopupOpens;
        foreach (ITellsMoments teller in tellers)
            teller.OnMoment -= Follow;
        // Makes a second call return early, and lets activations that are still waiting find that
        // the scene is gone.
        router = null;
    }

    public Task EnterLiteMode()
    {
        isLiteMode = true;
        return Task.CompletedTask;
    }

    public Task ExitLiteMode()
    {
        isLiteMode = false;
        return Task.CompletedTask;
    }

    /// <summary>
    /// With 50 coins missing, this leads to OutOfCoins with the property 50 under the coins' key,
    /// after all open popups were closed. A currency that OutOf doesn't list has no effect.
    /// </summary>
    private void InsufficientFunds(string currency, long missing) =>
        OnEventInsufficientFund(currency, missing).Forget("Telling that a currency is missing");

    private void NewIslandUnlocked() => Activate(EventType.OnNewIslandUnlocked);
    /// <summary>
    /// Shows popups only if ExitLiteMode has cleared isLiteMode by the time EventActivation checks
    /// it.
    /// </summary>
    private void LiteModeLeft() => Activate(EventType.OnLiteModeExit);
    private void MenuClosed() => Activate(EventType.MenuClosed);

    private void IslandCompleted()
    {
        // Set before the activation starts, so that TryActivateLevelAchieved finds it however long
        // the popups stay open.
        levelComplete = true;
        Activate(EventType.IslandComplete);
    }

    /// <summary>
    /// The balances are read when this callback runs, not when it is registered.
    /// </summary>
    private void AppLoaded() => Activate(EventType.PostAppLoad, new()
    {
        [Currencies.COINS] = player.GetCoins(),
        [Currencies.GEMS] = player.GetGems(),
        [Currencies.STEPS] = player.GetSteps()
    });

    /// <summary>Rewards that were found in the turn may include energy for the next one, so they are granted first.</summary>
    private void TurnEnded()
    {
        if (board.IsGrantingGaeInProgress)
            board.OnFinishedGrantingGae += FindsGranted;
        else
            OnTurnEnded().Forget("Showing what follows a turn");
    }

    private void FindsGranted()
    {
        board.OnFinishedGrantingGae -= FindsGranted;
        // Asks again instead of going straight on, so if another grant is running by now, the
        // turn's end waits for that one as well.
        TurnEnded();
    }

    private void Follow(Moment moment) => FollowToEnd(moment).Forget($"Showing what follows {moment.Type}");

    private async Task FollowToEnd(Moment moment)
    {
        await EventActivation(moment.Type, moment.Properties, moment.ClosesPopups, moment.EventId);
        // Also runs when lite mode suppressed the popups or they failed, because EventActivation
        // reports errors itself. Only a cancellation skips it.
        moment.Afterwards?.Invoke();
    }

    private void Activate(EventType eventType, Dictionary<string, object?>? properties = null) =>
        EventActivation(eventType, properties).Forget($"Showing what follows {eventType}");
}
