using Kestrane.Ombrix;
using Kestrane.Platform;
using Kestrane.Server;
using Kestrane.Tarnhold;
using Timer = Kestrane.Ombrix.Timer;

namespace Kestrane.Stage;

/// <summary>
/// Presses whatever a finger can reach, and then, with patience, goes back to building. Throws a <see cref="SimulationException"/> when that
/// is impossible, when game and server have different balances, or when an error is logged.
/// </summary>
internal sealed class CarelessPlayer : IDisposable
{
    private const int LAST_PRESSES = 40, PRESSES_BETWEEN_BREAKS = 100;

    /// <summary>In seconds. After less than that, the game has started anew.</summary>
    private const int LONGEST_BREAK = 5 * 3600;

    /// <summary>In real milliseconds: the game deletes files beside its own thread.</summary>
    private const int LONGEST_DELETION = 5_000;

    /// <summary>Fast, and still fine enough for a press that comes before the last one has had its effect.</summary>
    private const int FRAMES = 12;

    /// <summary>Enough for the energy of any bet.</summary>
    private const float NIGHT = 10 * 3600f;

    /// <summary>The time for the news of a start before something ends, and the longest in which something is open before that.</summary>
    private const float SECONDS_BEFORE_END = 150f, SECONDS_TO_OPEN = 35f, SHORTEST_COUNTDOWN = 5f;

    /// <summary>When the next press comes after an end, in seconds. After an hour, the next event may have begun.</summary>
    private static readonly float[] afterEnd = [0f, 1f, 5f, 20f, 130f, 3700f];

    /// <summary>In the game's time: no popup, prize or balloon may keep the player from building for longer.</summary>
    private static readonly TimeSpan patience = TimeSpan.FromMinutes(15);

    /// <summary>Without these no game can start.</summary>
    private static readonly string[] neededCalls =
        ["GetStaticMetadata", "GetPlayerVirtualCurrency", "GetServerStore", "GetPlayerIslandItems", "GetFromBucket"];

    /// <summary>Calls of which the player hears at once whether they have worked. If not, they may not be carried out later.</summary>
    private static readonly string[] promptCalls =
    [
        "UpdateProfile", "SendAlbumCard", "RequestAlbumCard", "PurchaseAndBuildItem", "PurchaseAndBuildItems", "FinishNowIslandItem", "AddFriend",
        "SendFriendRequest", "RespondToFriendRequest", "SendPartnershipRequest", "RespondToPartnershipRequest",
    ];

    /// <summary>The names of buttons that lead back from scenes and pages.</summary>
    private static readonly string[] waysBack = ["buttonCross", "buttonBack", "Home"];

    private readonly int seed;
    private readonly bool paysMoney;
    private readonly LentTime clock;
    private readonly StartedServer server;
    private readonly TroubledLine line;

    /// <summary>What led to where the player is, and what was tried on the last way back from there.</summary>
    private readonly Queue<string> story = [], wayBack = [];
    private readonly Dictionary<string, int> counts = [];
    private RunningGame game = null!;
    private string? failingCall;
    private bool isGoingBack, hasMetFailures, isSameGame;

    /// <param name="seed">The seed of all luck, that of game and server too.</param>
    /// <param name="at">The time of the first start.</param>
    /// <param name="isNew">Whether the tutorial is ahead.</param>
    /// <param name="paysMoney">Whether some things cost trial money, which brings points for the club.</param>
    /// <param name="world">Files that are merged over the server's own content, by name.</param>
    public CarelessPlayer(int seed, Random luck, DateTimeOffset at, bool isNew, bool paysMoney, Dictionary<string, string> world)
    {
        (this.seed, Luck, this.paysMoney) = (seed, luck, paysMoney);
        clock = new LentTime(at);
        server = new StartedServer(clock, luck: seed, setContent: new(world)
        {
            ["new-player"] = $$"""{ "tutorial": {{(isNew ? "true" : "false")}} }""",
            ["loyalty/title-data"] = $$"""{ "json": { "loyalty_points_enabled": {{(paysMoney ? "true" : "false")}} } }""",
        });
        line = new TroubledLine(seed, Trouble.None, () => { }, () => { });
        if (!paysMoney)
            return;

        server.Stop();
        server.TakesTrialMoney = true;
        server.Start();
    }

    public Random Luck { get; }
    public DateTimeOffset Now => clock.GetUtcNow();
    public int Presses { get; private set; }

    /// <summary>How often something has ended that was open, and was pressed on, or the server has failed over a procedure.</summary>
    public int Ends { get; private set; }

    /// <summary>The level after the world's last island.</summary>
    public int LastLevel => server.Get<IslandStores>().MaxLevel;

    /// <summary>What players collect for timed events.</summary>
    public IEnumerable<string> EventCurrencies =>
        server.Get<TimedEvents>().All.Select(known => known.Currency).OfType<string>().Distinct().Order(StringComparer.Ordinal);

    private Router Router => game.Find<Router>();

    /// <summary>Starts the game for the first time.</summary>
    /// <param name="prepare">Changes the player's record; null for none.</param>
    public void Begin(Action<PlayerSession>? prepare)
    {
        Start();
        if (prepare == null)
            return;

        server.Change(game.Player.GetPlayFabId(), prepare);
        Restart(TimeSpan.Zero);
    }

    /// <summary>Presses anything, as often as that, with pauses of any length, and now and then hours away from wherever that has led.</summary>
    public void PressAnything(int times)
    {
        for (; times > 0; times--)
        {
            if (Luck.Next(PRESSES_BETWEEN_BREAKS) == 0)
                Leave(Luck.Next(LONGEST_BREAK));
            Component[] all = game.FindAllowedPresses();
            Press((Luck.Next(6) == 0 ? all.FirstOrDefault(part => part is PlayButton) : null) ?? ChooseRare(all));
            Wait(Luck.Next(10) switch { < 4 => 0.3f, < 8 => 3f, 8 => 15f, _ => 60f } * Luck.NextSingle());
        }
    }

    /// <summary>
    /// Waits until something is about to end that the game counts down to: an event, a duel, an offer, a booster. Opens it, and presses on
    /// past the end.
    /// </summary>
    public void PassAnEnd()
    {
        Timer[] ahead = FindCountdowns();
        if (ahead.Length == 0)
            return;

        float left = ahead[Luck.Next(ahead.Length)].GetTimer() - SECONDS_BEFORE_END;
        if (left > 0f)
        {
            if (Luck.Next(2) == 0)
                Restart(TimeSpan.FromSeconds(left));
            else
                Leave(left);
            GoBackToBuilding();
        }

        // Its place in the game may have changed, but it is what ends next, unless it has ended on the way back.
        if (FindCountdowns().MinBy(timer => timer.GetTimer()) is not { } next || next.GetTimer() > SECONDS_BEFORE_END)
            return;

        DateTimeOffset end = Now.AddSeconds(next.GetTimer());
        Wait(next.GetTimer() - SECONDS_TO_OPEN * Luck.NextSingle());
        Note($"{next.SceneObject.Name} ends at {end:HH:mm:ss}");
        Component[] all = game.FindAllowedPresses();
        Press(all.FirstOrDefault(part => Shows(part, next)) ?? ChooseRare(all));
        while (Now.AddSeconds(2) < end)
        {
            Wait(0.2f + Luck.NextSingle());
            if (Luck.Next(3) > 0)
                Press(ChooseRare(game.FindAllowedPresses()));
        }

        Wait((float)(end - Now).TotalSeconds + afterEnd[Luck.Next(afterEnd.Length)]);
        Note("It is over");
        Ends++;
        PressAnything(Luck.Next(1, 5));
    }

    /// <summary>Has the server fail over any one procedure while the player presses on, also over a restart.</summary>
    public void LiveWithAFailingCall()
    {
        game.ExpectsErrors = hasMetFailures = isSameGame = true;
        failingCall = line.FailOver(Luck);
        string? tried = failingCall;
        Note($"The server fails over {failingCall}");
        PressAnything(Luck.Next(5, 40));
        if (Luck.Next(2) == 0)
            Restart(TimeSpan.FromMinutes(Luck.Next(200)));
        PressAnything(Luck.Next(5, 30));
        MendCalls();
        GoBackToBuilding();

        // A game that is closed keeps its calls, because the player hasn't heard of them then.
        if (isSameGame && promptCalls.Contains(tried) && !SpinWait.SpinUntil(() => !IsKept(tried!), LONGEST_DELETION))
            throw new InvalidOperationException($"{tried} has failed, and is kept for the next start.");
    }

    /// <summary>Closes what is open, builds bridges until the balances are equal, and throws when the patience ends.</summary>
    public void GoBackToBuilding()
    {
        Note("Goes back to building");
        wayBack.Clear();
        isGoingBack = true;
        DateTimeOffset end = Now + patience;
        string? fault = "No bridge can be built.";
        bool hasBuilt = false;
        while (!IsFree() || !hasBuilt || (fault = EqualBooks.FindDifference(server, game)) != null)
        {
            if (Now > end)
                throw new TimeoutException(fault);

            if (!IsFree())
                GoBack();
            else if (game.Player.GetSteps() < game.Find<GameManager>().Models.Game.bet.value)
            {
                Leave(NIGHT);
                end = Now + patience;
            }
            else
                hasBuilt |= Build();
        }

        isGoingBack = false;
    }

    /// <summary>Closes the game, wherever it is, and starts it again later.</summary>
    public void Restart(TimeSpan later)
    {
        if (neededCalls.Contains(failingCall))
            MendCalls();
        Note($"Starts again after {later}");
        DateTimeOffset next = Now + later;
        clock.StandAt(Now);
        game.Dispose();
        clock.StandAt(next);
        Start();
    }

    /// <summary>Leaves the game in the background. After hours it starts anew by itself.</summary>
    public void Leave(float seconds)
    {
        if (neededCalls.Contains(failingCall))
            MendCalls();
        Note($"Away for {seconds:0} s");
        game.Leave(seconds);
        Wait(2f);
    }

    public void Dispose()
    {
        game.ExpectsErrors = true;
        game.Dispose();
        server.Dispose();
    }

    /// <summary>Adds the luck, the last presses, and what is on the screen.</summary>
    public SimulationException Explain(Exception failure) => new(
        $"{failure.Message}\nLUCK={seed}, {Now:yyyy-MM-dd HH:mm:ss}. The last presses:\n{string.Join('\n', story)}\n"
        + (isGoingBack ? $"On the way back, each once:\n{string.Join('\n', wayBack)}\n" : "")
        + $"Scenes: {string.Join(", ", game.Host.Scenes.Loaded.Select(scene => scene.Name))}\n"
        + $"Popups: {string.Join(", ", game.Host.Scenes.FindAll<PopUp>().Select(popup => popup.id))}\n"
        + $"In reach: {string.Join(", ", game.FindAllowedPresses().Select(Finger.Describe))}", failure);

    private void Start()
    {
        isSameGame = false;
        line.BeginGame();
        game = new RunningGame(server, server.PlayerFolder, Now, line, Luck.Next())
        {
            FramesPerSecond = FRAMES,
            ExpectsErrors = hasMetFailures,
        };
        clock.Source = game.Host.Clock.Provider;
        if (paysMoney)
            game.Config.Platform = game.Config.Platform with
            {
                AppStore = new TrialAppStore(Path.Combine(server.PlayerFolder, "trial-receipts.json")),
            };
        game.Start();
        game.RunToBoard();
        game.Run(1f);
    }

    private bool IsKept(string call)
    {
        string folder = Path.Combine(server.PlayerFolder, "unanswered");
        return Directory.Exists(folder)
            && Directory.GetFiles(folder).Any(file => File.ReadAllText(file).Contains($"\"{call}\"", StringComparison.Ordinal));
    }

    private void MendCalls()
    {
        int failed = line.Mend();
        if (failingCall != null)
            Note($"The server has failed over {failingCall} {failed} times, and works again");
        if (failed > 0)
            Ends++;
        failingCall = null;
    }

    private Timer[] FindCountdowns() =>
    [
        .. game.Host.Scenes.FindAll<Timer>(includeHidden: true)
            .Where(timer => timer.active && timer.GetTimer() > SHORTEST_COUNTDOWN && timer != Router.stepsTimer),
    ];

    private static bool Shows(Component part, Timer timer) =>
        part.SceneObject.GetAllBelow<Label>().Any(label => label.Text == timer.GetTimerFormatted() || label.Text == timer.GetTimerInFull());

    /// <summary>Whether the player is on the board with nothing else to do than to build.</summary>
    private bool IsFree() => game is { IsOnBoard: true, Player: { IsInLiteMode: false, IsInTutorial: false } }
        && Router is { IsCovered: false, board.IsBetweenTurns: true } router && game.FindFrontPopup() == null
        && !router.popUps.HasEventsInStack() && Finger.IsInReach(router.buildButton);

    /// <summary>Returns true when a turn has begun.</summary>
    private bool Build()
    {
        Press(Router.buildButton, seconds: 0.6f);
        bool hasBegun = Router.board.IsTurnInProgress;
        Wait(2f);
        return hasBegun;
    }

    /// <summary>Presses what leads back from here. Now and then, and where nothing does, it is something else that is in reach.</summary>
    private void GoBack()
    {
        // A web page takes all presses for itself.
        if (game.Host.Scenes.Find<PageOverlay>() != null)
            game.PressBack();

        Component[] all = game.FindAllowedPresses();
        PopUp? front = game.FindFrontPopup();
        Component?[] ways = front != null
            ? [front.close, front.FindPress()]
            :
            [
                .. all.Where(part => waysBack.Contains(part.SceneObject.Name)), Router.menuTabs.GetTab(MenuTabConstants.GAME_TAB_NAME),
                Router.exitLiteModeBadge,
            ];
        Component? way = Luck.Next(4) == 0 ? null : ways.FirstOrDefault(part => part.Exists() && Finger.IsInReach(part));
        Press(way ?? ChooseRare(all));
        Wait(0.5f + 2f * Luck.NextSingle());
    }

    /// <summary>Chooses what was pressed seldom, so that a few buttons on every page don't take all presses.</summary>
    private Component? ChooseRare(Component[] all) => all.Length == 0 ? null : all.MinBy(part =>
        Luck.NextDouble() * (1 + counts.GetValueOrDefault(Finger.Describe(part))));

    private void Press(Component? target, float? seconds = null)
    {
        if (target == null)
        {
            // Besides a second press, this closes a bubble with an explanation, which covers everything else until the next tap anywhere.
            Note("The same place");
            game.Tap();
            return;
        }

        string name = Finger.Describe(target);
        counts[name] = counts.GetValueOrDefault(name) + 1;
        Presses++;
        float hold = seconds ?? (target is PlayButton || (!isGoingBack && Luck.Next(10) == 0) ? 2f * Luck.NextSingle() : 0f);
        Note($"{name}{(hold > 0f ? $" for {hold:0.0} s" : "")}");
        game.Press(target);
        game.Run(hold);
        game.Release();

        // Hasty players press again, or something else, before the first press has had its effect.
        if (seconds == null && Luck.Next(4) == 0)
        {
            game.Run(0.4f * Luck.NextSingle());
            Press(Luck.Next(2) == 0 ? null : ChooseRare(game.FindAllowedPresses()), seconds: 0f);
        }
    }

    /// <summary>Lets the time pass. After hours away, the game may start anew meanwhile.</summary>
    private void Wait(float seconds)
    {
        game.Run(seconds);
        if (game.Host.Scenes.Find<Router>(includeHidden: true) != null)
            return;

        isSameGame = false;
        game.RunToBoard();
    }

    private void Note(string what)
    {
        // Who is stuck presses the same again and again.
        if (isGoingBack && wayBack.Any(line => line.EndsWith(what, StringComparison.Ordinal)))
            return;

        Queue<string> lines = isGoingBack ? wayBack : story;
        lines.Enqueue($"{Now:HH:mm:ss} {what}");
        if (lines.Count > LAST_PRESSES)
            lines.Dequeue();
    }
}
