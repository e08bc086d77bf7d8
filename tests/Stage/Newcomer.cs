using Kestrane.Ombrix;
using Kestrane.Tarnhold;
using CultureInfo = System.Globalization.CultureInfo;

namespace Kestrane.Stage;

/// <summary>
/// Plays the game from its first start on, with an empty folder, by pressing what the game shows. It doesn't use any knowledge that a new
/// player couldn't have.
/// </summary>
public sealed class Newcomer : IDisposable
{
    public const string OUT_OF_ENERGY = "out of energy", PLOT = "plot";

    /// <summary>The distance from a pillar's middle to the start of its bridge.</summary>
    private const float LEAD = 0.75f;
    private const int FRAMES = 30;
    private const float PATIENCE = 60f, LONGEST_TURN = 300f;
    private const int MANY_STEPS = 50, SECONDS_TO_WATCH = 10;
    private const string WITH_TUTORIAL = """{ "tutorial": true }""";

    private readonly float secondsToThink;
    private readonly LentTime clock;
    private readonly Random luck = new(1);
    private readonly double goodBridges;
    private readonly DateTimeOffset start;
    private StartedGame? game;
    private DateTimeOffset lastPress;

    /// <param name="secondsToThink">The pause before each press, once the tutorial is over.</param>
    /// <param name="goodBridges">The number of good bridges out of ten.</param>
    /// <param name="content">Files that are merged over the server's own, by name, as for a <see cref="PlayedBoard"/>.</param>
    public Newcomer(
        float secondsToThink = 1.5f, double goodBridges = 8, string at = "2026-01-05T19:00:00Z", Dictionary<string, string>? content = null)
    {
        (this.secondsToThink, this.goodBridges) = (secondsToThink, goodBridges);
        start = lastPress = DateTimeOffset.Parse(at, CultureInfo.InvariantCulture);
        clock = new LentTime(start);
        Server = new StartedServer(
            clock, setContent: new(content ?? []) { ["new-player"] = content?.GetValueOrDefault("new-player") ?? WITH_TUTORIAL });
        Start();
    }

    public StartedServer Server { get; }
    public StartedGame Game => game ?? throw new InvalidOperationException("The game is closed.");
    public Router Router => Game.Find<Router>();
    public bool IsInTutorial => Game.Player.IsInTutorial;
    public TimeSpan Played => clock.GetUtcNow() - start;

    /// <summary>Whether a raid or a popup waits for an answer.</summary>
    public bool IsAsked => Game.Host.Scenes.Find<MiniGame>() != null || Router.popUps.OpenPopups.Any(popup => popup.SceneObject.IsActiveInScene);

    /// <summary>The balances on the server, by currency code.</summary>
    public Dictionary<string, long> ServerBank => Server.Look(Game.Player.GetPlayFabId(), player => player.Balances.All());

    /// <summary>Closes the game during any action, and starts it again.</summary>
    public void Restart()
    {
        clock.StandAt(clock.GetUtcNow());
        game!.Dispose();
        Start();
    }

    /// <summary>Presses the button that the game is waiting for, and returns a name for it.</summary>
    public string Act()
    {
        if (Game.Host.Scenes.Find<MiniGame>() is { } raid)
            return Press(PlayRaids.FindButton(raid)
                ?? (raid as AttackMiniGame)?.stage.Island?.Items.FirstOrDefault(item => item.Clickable)?.button, "raid");
        if (Router.popUps.FindShown() is { } popup)
            return Press(popup.FindPress(), popup.id);
        if (Router.islandsMap.SceneObject.IsActiveInScene || Router.popUps.HasEventsInStack() || Router.board.IsTurnInProgress)
            return Wait();
        if (Game.Host.Scenes.Find<Guide>() is { IsHoldingBack: true } guide)
            return guide.target switch
            {
                null => Wait(),
                CharacterSelectionPage page => Press(page.characterPageUIManager.FindLastButton(), "character"),
                PlayButton => Build(),
                Button plot when plot.SceneObject.GetAbove<IslandItem>() != null => Press(plot, PLOT),
                _ => Press(guide.target, guide.target.SceneObject.Name)
            };

        return ActAlone();
    }

    /// <summary>Plays a raid that has begun, and collects the turn's prizes, which the server has paid already.</summary>
    public void FinishTurn()
    {
        Game.RunUntil(() =>
        {
            if (IsAsked)
                Act();
            return !IsAsked && !Router.board.IsTurnInProgress && !Router.board.IsGrantingGaeInProgress && !Router.popUps.HasEventsInStack();
        }, LONGEST_TURN);
        Game.Run(3f);
    }

    public void Dispose()
    {
        game?.Dispose();
        Server.Dispose();
    }

    /// <summary>Whether a building takes long. The player doesn't wait for it on the island's page.</summary>
    private bool IsBuildingSlowly => Game.Player.island!.PlayerIslandItems.Any(building => building.RemainingBuildTime > SECONDS_TO_WATCH);

    private string ActAlone()
    {
        IslandPage page = Router.islandPage;
        MenuTab island = Router.menuTabs.GetTab(MenuTabConstants.ISLAND_TAB_NAME)!, board = Router.menuTabs.GetTab(MenuTabConstants.GAME_TAB_NAME)!;
        if (island.IsSelected())
        {
            if (page.continueBtn.SceneObject.IsActiveInScene)
                return Press(page.continueBtn, "next island");
            if (page.currentIsland is not { AllItemsReady: false } shown || (shown.Items.Any(item => item.isBuilding) && !IsBuildingSlowly))
                return Wait();
            return page.itemPopUp.currentSelectedItem is { isAvailable: true }
                ? Press(page.itemPopUp.buyButton, "building") : Press(board, "board");
        }

        if (!board.IsSelected())
            return Press(board, "board");

        bool canBuild = Game.Find<GameManager>().Managers!.Islands.AvailableItems > 0 || page.currentIsland is { AllItemsReady: true };
        if (canBuild)
            return Press(island, "island");
        if (Game.Player.GetSteps() == 0)
            return OUT_OF_ENERGY;

        bool canBetMore = Game.Find<GameManager>().Models.Game.bet.value == 1 && Game.Player.GetSteps() >= MANY_STEPS;
        return canBetMore && HeadlessGame.CanClick(Router.betButton) && !Router.betButton.IsLocked ? Press(Router.betButton, "higher bet") : Build();
    }

    /// <summary>Holds the button until the bridge has the right length.</summary>
    private string Build()
    {
        PlayButton button = Router.buildButton;
        if (!button.isInteractable || !HeadlessGame.CanClick(button))
            return Wait();

        Think();
        if (!HeadlessGame.CanClick(button))
            return Wait();

        lastPress = clock.GetUtcNow();
        GamePlayManager board = Router.board;
        Vector3 target = Game.Host.Scenes.FindAll<PillarScript>().Select(pillar => pillar.Transform.Position).MaxBy(place => place.X + place.Z);
        float length = Vector3.Distance(board.playerController.Transform.Position, target) - LEAD;
        if (luck.NextDouble() * 10 >= goodBridges)
            length /= 2f;

        bool isReady = false;
        board.OnRoadOnMaxLength += Notice;
        Game.Press(button);
        Game.RunUntil(() => isReady || !board.IsTurnInProgress
            || Game.Host.Scenes.FindAll<RoadObjectScript>().Any(road => road.Length >= length && road.Length > 0f));
        Game.Release();
        board.OnRoadOnMaxLength -= Notice;
        Game.RunUntil(() => !board.IsTurnInProgress || IsAsked);
        return "bridge";

        void Notice() => isReady = true;
    }

    private string Press(Component? button, string name)
    {
        if (button == null || !HeadlessGame.CanClick(button))
        {
            // If the button has been covered for too long, this click throws with the name of the obstacle.
            if (button != null && (clock.GetUtcNow() - lastPress).TotalSeconds > PATIENCE)
                Game.Click(button);
            return Wait();
        }

        Think();
        lastPress = clock.GetUtcNow();
        if (button.Exists() && button.SceneObject.IsActiveInScene && HeadlessGame.CanClick(button))
            Game.Click(button);
        return name;
    }

    /// <summary>Players take twice as long during the tutorial.</summary>
    private void Think() => Game.Run(IsInTutorial ? 2f * secondsToThink : secondsToThink);

    private string Wait()
    {
        Game.Run(0.2f);
        return "";
    }

    private void Start()
    {
        game = new StartedGame(Server, clock.GetUtcNow()) { FramesPerSecond = FRAMES };
        clock.Source = game.Host.Clock.Provider;
        game.Start();
        game.RunAndAnswerUntil(() =>
        {
            // Players who came by an invitation see a greeting first.
            if (game.Host.Scenes.Find<LoginPopup>() is { SceneObject.IsActiveInScene: true } greeting
                && HeadlessGame.CanClick(greeting.panel.GuestButton))
                game.Click(greeting.panel.GuestButton);
            return game.IsOnBoard;
        });
        game.Run(1f);
    }
}
