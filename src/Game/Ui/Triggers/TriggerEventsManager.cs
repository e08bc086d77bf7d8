using Kestrane.Ombrix;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>Follows the moments of the game, and lets the popups come that belong to them.</summary>
public sealed partial class TriggerEventsManager : ILiteModeHandler, IDisposable
{
    private readonly Player player;
    private readonly Tolvik.Game game;
    private readonly GameHost host;
    private Router? router;
    private IGamePlayManager board = null!;
    private bool isLiteMode;

    /// <summary>The player has reached a new level, and will hear of it on the board.</summary>
    private bool levelComplete;

    public TriggerEventsManager(Player player, Tolvik.Game game, GameHost host)
    {
        this.player = player;
        this.game = game;
        this.host = host;
        player.OnLevelChanged.Add(LevelChanged);
    }

    /// <summary>The popups of the start are over.</summary>
    public event Action? OnAppLoadEventEnd;

    /// <summary>They are also over after those of a return to the board.</summary>
    public event Action? OnGameTabSelectedAfterPopups;

    public void OnSceneLoaded(Router router, IGamePlayManager board)
    {
        this.router = router;
        this.board = board;
        router.buildButton.OnButtonClicked += CheckOutOfSteps;
        router.autoPlayBar.OnClick.Add(CheckOutOfSteps);
        router.menuTabs.OnTabSelected.Add(OnTabSelected);
        board.OnTurnEnded.Add(() => TurnEnded().Forget("Showing what follows a turn"));
    }

    public void Dispose() => player.OnLevelChanged.Remove(LevelChanged);

    /// <summary>Once, when the board is there.</summary>
    public async Task AppLoad()
    {
        await router!.popUps.ActivatePopupsFromEvent(EventType.AppLoad, null, "");
        OnAppLoadEventEnd.Raise();
        await EventActivation(EventType.PostAppLoad, new()
        {
            [Player.COINS] = player.GetCoins(),
            [Player.GEMS] = player.GetGems(),
            [Player.STEPS] = player.GetSteps()
        });
    }

    /// <summary>Shows the popups of that moment, and ends after the last one. Whatever fails in them, the game goes on.</summary>
    public async Task EventActivation(
        EventType eventType, Dictionary<string, object?>? properties = null, bool closeAllPopups = false, string eventId = "")
    {
        if (isLiteMode || !router.Exists())
            return;

        try
        {
            if (closeAllPopups)
                await router.popUps.CloseAllOpenPopups();

            await router.popUps.ActivatePopupsFromEvent(eventType, properties, eventId);
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            host.Report($"The popups of {eventType}", failure);
        }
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

    private void LevelChanged() => levelComplete = true;

    private void OnTabSelected(MenuTab tab)
    {
        // The first time is the start of the game, which has popups of its own.
        if (tab.id == MenuTabConstants.GAME_TAB_NAME)
            GameTabSelected(isReturn: tab.counterSelected != 1).Forget("Showing what follows a return to the board");
    }

    private async Task GameTabSelected(bool isReturn)
    {
        if (isReturn)
            await EventActivation(EventType.GameEntered);

        if (levelComplete)
        {
            levelComplete = false;
            await EventActivation(EventType.LevelAchieved);
        }

        OnGameTabSelectedAfterPopups.Raise();
    }

    /// <summary>A turn that has just begun may have taken the last steps: that is no reason to complain.</summary>
    private void CheckOutOfSteps()
    {
        if (!board.IsTurnInProgress)
            TellOutOfSteps().Forget("Telling that energy is missing");
    }

    private async Task TurnEnded()
    {
        await TellOutOfSteps();
        await EventActivation(EventType.TurnEnded, new() { ["pillar_collectable"] = board.LastPillarCollectableId });
    }

    private async Task TellOutOfSteps()
    {
        if (!router!.buildButton.IsAutoPlayOn && player.GetSteps() < game.bet.value)
            await EventActivation(EventType.OutOfSteps, new() { [Player.STEPS] = 0L }, closeAllPopups: true);
    }
}
