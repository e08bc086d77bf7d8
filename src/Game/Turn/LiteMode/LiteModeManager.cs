using Kestrane.Ombrix;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>
/// Lets a player without energy play on, with steps that the server lends and for small prizes. Meanwhile, most other features are inactive. The
/// mode ends when the player leaves it or has used up those steps.
/// </summary>
public sealed class LiteModeManager : IDisposable
{
    private const string FEATURE_FLAG_ID = "continues_play_configuration";
    private const string ENTRY_POPUP_ID = "liteModeEntryPopup";
    private const string COMPLETED_POPUP_ID = "liteModeCompletedPopup";
    private const string TRANSITION_CANVAS_ID = "LiteMode";
    private const string LITE_MODE_HAS_SEEN_KEY = "hasSeenLiteMode";
    private const string STEPS_USED_UP =
        "That was the last of your light energy. Your real energy fills up while you rest, and tomorrow brings a new gift!";
    private const string STEPS_BOUGHT = "You have real energy again. What you have won is yours.";

    private readonly Player player;
    private readonly Tolvik.Game game;
    private readonly Client client;
    private readonly TitleData titleData;
    private readonly PlayerActionObserver playerActionObserver;
    private readonly BucketManager bucketManager;
    private readonly GameHost host;

    /// <summary>The actions that count for missions during lite mode.</summary>
    private readonly HashSet<PlayerActionType> eligibleActions = [PlayerActionType.PURCHASE];

    private IReadOnlyList<ILiteModeHandler> entryOrder = [], exitOrder = [];
    private Router router = null!;
    private TransitionCanvas cover = null!;
    private GamePlayManager? board;
    private bool isEnabledByConfig;

    /// <summary>Whether the mode is being entered or left. Nothing else may start then.</summary>
    private bool isChanging;

    private bool isBuyingSteps;

    public LiteModeManager(
        Player player, Tolvik.Game game, Client client, TitleData titleData, PlayerActionObserver playerActionObserver, BucketManager bucketManager,
        GameHost host)
    {
        this.player = player;
        this.game = game;
        this.client = client;
        this.titleData = titleData;
        this.playerActionObserver = playerActionObserver;
        this.bucketManager = bucketManager;
        this.host = host;
    }

    /// <summary>Raised when the player has left the mode, and all features have changed back.</summary>
    public event Action? OnLiteModeExit;

    public bool IsLiteModeActive { get; private set; }

    /// <param name="handlers">The features that change with the mode, each called after the previous one has finished.</param>
    /// <param name="shop">Buying energy in the shop ends the mode.</param>
    public void SetHandlers(IReadOnlyList<ILiteModeHandler> handlers, ShopManager shop)
    {
        shop.OnPrizeGrantedStarted += prizes => isBuyingSteps = IsLiteModeActive && prizes.ContainsKey(Currencies.STEPS);
        shop.OnPrizeGrantedEnded += EndWithBoughtSteps;
        entryOrder = Orders.LiteModeEntry.Sort(handlers);
        exitOrder = Orders.LiteModeExit.Sort(handlers);
    }

    public void OnSceneLoaded(Router router, TransitionManager transitionManager, GamePlayManager board)
    {
        this.router = router;
        this.board = board;
        cover = transitionManager.GetTransitionCanvas(TRANSITION_CANVAS_ID);
        router.exitLiteModeBadge.OnClick.Add(() => Exit("badge_clicked"));
        board.OnTurnEnded.Add(EndWithoutSteps);

        LiteModeFeatureFlagConfig? flag = titleData.GetDeserializedValue<LiteModeFeatureFlagConfig>(FEATURE_FLAG_ID);
        isEnabledByConfig = flag is { enabled: true };
        if (flag == null)
            host.Report("Error parsing lite mode feature flag");
    }

    /// <summary>
    /// Whether the player may enter lite mode: only without energy for the smallest bet, and not during a turn, which has to end in the mode in which
    /// it started.
    /// </summary>
    public bool CanJoinLiteMode() =>
        !IsLiteModeActive && !isChanging && isEnabledByConfig && board is { IsTurnInProgress: false } && player.GetSteps() < game.bet.Smallest;

    /// <summary>Enters lite mode. Completes when the player can play on, or when entering has failed.</summary>
    public async Task EnterLiteMode()
    {
        if (!isEnabledByConfig)
        {
            host.Report("Can't join lite mode because it is disabled by config.");
            return;
        }

        if (isChanging || IsLiteModeActive)
            return;

        Send("menu", "lite_mode_opened");
        await ChangeOver(JoinOrUndo, exitSource: "open_failed");
        if (IsLiteModeActive && host.Preferences.GetInt(LITE_MODE_HAS_SEEN_KEY) == 0)
            await ShowEntryPopup();

        // The server lends no steps to a player who has just used up a loan, or who has energy that the game doesn't know of.
        EndWithoutSteps();
    }

    public void Dispose()
    {
        if (board.Exists())
            board.OnTurnEnded.Remove(EndWithoutSteps);
    }

    private void Exit(string exitSource) => ExitLiteMode(exitSource).Forget("Leaving lite mode");

    private async Task ExitLiteMode(string exitSource)
    {
        if (isChanging || !IsLiteModeActive)
            return;

        Send("menu", "lite_mode_closed", ("source", exitSource));
        await ChangeOver(Leave, exitSource);
    }

    /// <summary>Changes the mode behind a canvas, one change at a time. In the end the game is in the mode that the server has.</summary>
    private async Task ChangeOver(Func<Task> change, string exitSource)
    {
        isChanging = true;
        try
        {
            await router.popUps.CloseAllOpenPopups();
            await cover.Open();
            router.menuTabs.GoTo(MenuTabConstants.GAME_TAB_NAME);
            await change();
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            host.Report("Error exiting lite mode", failure);
            SendErrorEvent("lite_mode_close_failed", failure, exitSource);
        }
        finally
        {
            IsLiteModeActive = player.IsInLiteMode;
            isChanging = false;
        }

        await cover.Close();
        if (!IsLiteModeActive)
            OnLiteModeExit.Raise();
    }

    private async Task JoinOrUndo()
    {
        try
        {
            await Join();
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            host.Report("Error entering lite mode", failure);
            SendErrorEvent("lite_mode_open_failed", failure);

            // The server may have entered the mode although the call failed, and would then count the wrong steps.
            await Leave();
        }
    }

    private async Task Join()
    {
        // A pending answer would replace the new outcomes with the usual ones.
        await bucketManager.WaitForReset();
        EnterLiteModeResult granted = await client.EnterLiteMode();
        player.EnterLiteMode(granted.steps_count);
        bucketManager.ReplaceNextItems(granted.next_items ?? []);
        playerActionObserver.SetFilter(eligibleActions);

        router.exitLiteModeBadge.Show();
        router.ShowEvents(false);
        router.menuTabs.EnterLiteMode();
        router.topPanel.SetInteractable(false);
        router.mainMenu.panel.EnterLiteMode();
        router.buildButton.EnterLiteMode(player.GetSteps());
        await TellHandlers(entryOrder, handler => handler.EnterLiteMode());
    }

    private async Task Leave()
    {
        await bucketManager.WaitForReset();
        ExitLiteModeResult left = await client.ExitLiteMode();
        player.ExitLiteMode();
        bucketManager.ReplaceNextItems(left.next_items ?? []);
        playerActionObserver.ClearFilter();
        await ReloadBank();

        router.exitLiteModeBadge.Hide();
        router.ShowEvents(true);
        router.menuTabs.ExitLiteMode();
        router.topPanel.SetInteractable(true);
        router.mainMenu.panel.ExitLiteMode();
        router.buildButton.ExitLiteMode(player.GetSteps(), game.maxEnergy);
        await TellHandlers(exitOrder, handler => handler.ExitLiteMode());
    }

    private async Task ReloadBank()
    {
        try
        {
            await player.LoadVirtualCurrencies();
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            // The game's own balances are used instead, because they were kept up to date.
            host.Report("Reading the balance after lite mode", failure);
        }
    }

    private async Task TellHandlers(IReadOnlyList<ILiteModeHandler> handlers, Func<ILiteModeHandler, Task> tell)
    {
        foreach (ILiteModeHandler handler in handlers)
        {
            try
            {
                await tell(handler);
            }
            catch (Exception failure) when (failure is not OperationCanceledException)
            {
                host.Report($"{handler.GetType().Name} failed to change over", failure);
            }
        }
    }

    private async Task ShowEntryPopup()
    {
        await router.popUps.Open(ENTRY_POPUP_ID);
        host.Preferences.SetInt(LITE_MODE_HAS_SEEN_KEY, 1);
        host.Preferences.Save();
    }

    private void EndWithoutSteps()
    {
        if (IsLiteModeActive && player.GetSteps() < 1)
            ShowLiteModeFinishedPopup("out_of_steps_popup", STEPS_USED_UP).Forget("Telling that the steps are used up");
    }

    private void EndWithBoughtSteps()
    {
        if (!isBuyingSteps)
            return;

        isBuyingSteps = false;
        router.menuTabs.GoTo(MenuTabConstants.GAME_TAB_NAME);
        ShowLiteModeFinishedPopup("after_purchase", STEPS_BOUGHT).Forget("Telling that there is energy again");
    }

    /// <summary>Tells the player that the mode is over; closing the popup leaves it.</summary>
    private async Task ShowLiteModeFinishedPopup(string exitSource, string text)
    {
        PopUp popup = await router.popUps.FindOrThrow<PopUp>(COMPLETED_POPUP_ID);
        await popup.Render(null, text, null, null);
        await router.popUps.OpenAndBlockUntilDeactivated(popup);
        Exit(exitSource);
    }

    private static void SendErrorEvent(string eventName, Exception failure, string? source = null) => Send("error", eventName,
        ("error_message", failure.Message.CutMessage()),
        ("error_stack_trace", failure.StackTrace.CutTrace()),
        ("source", source));
}
