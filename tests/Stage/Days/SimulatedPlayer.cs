using Kestrane.Ombrix;
using Kestrane.Server;
using Kestrane.Tarnhold;
using Kestrane.Tolvik;
using CultureInfo = System.Globalization.CultureInfo;

namespace Kestrane.Stage;

/// <summary>
/// Plays the real game against the real server for days. The player opens the game, takes the actions that the habits choose, closes it and
/// comes back. At every midnight, the balances of game and server must be equal.
/// </summary>
public sealed class SimulatedPlayer : IDisposable
{
    private const int VISITS_PER_CLOSING = 3, LAST_REPORTS = 12;

    /// <summary>How much longer than planned a visit may take, for example to finish an island.</summary>
    private static readonly TimeSpan longestEnd = TimeSpan.FromMinutes(10);

    /// <summary>How long balances may differ during a visit, because a call is on its way or a prize waits to be collected.</summary>
    private static readonly TimeSpan longestWay = TimeSpan.FromMinutes(3);

    private readonly int seed;
    private readonly Trouble trouble;
    private readonly LentTime clock;
    private readonly TroubledLine line;
    private readonly IHabit[] habits;
    private readonly DateTimeOffset start;

    /// <summary>Locked while the server must not be restarted.</summary>
    private readonly Lock serverAccess = new();

    /// <summary>The game's data folder. A killed game leaves a copy, which the next one uses.</summary>
    private string folder;
    private RunningGame? game;
    private GameManager? manager;
    private Router? router;
    private GamePlayManager? board;
    private MiniGamesCanvas? raids;
    private string lastAction = "";
    private int notedReports;

    private DateTimeOffset lastAway;

    /// <param name="seed">The seed of all random choices here. Failures name it.</param>
    /// <param name="at">The time of the first start, such as "2026-01-10T19:00:00Z".</param>
    /// <param name="prepare">Changes the player's record before the first start.</param>
    /// <param name="content">Files that are merged over the server's own, by name, as for a <see cref="PlayedBoard"/>.</param>
    public SimulatedPlayer(
        int seed = 1, Skill? skill = null, Trouble trouble = Trouble.None, string at = "2026-01-05T19:00:00Z",
        Action<PlayerSession>? prepare = null, Dictionary<string, string>? content = null)
    {
        this.seed = seed;
        this.trouble = trouble;
        Skill = skill ?? new Skill();
        Luck = new Random(seed);
        start = DateTimeOffset.Parse(at, CultureInfo.InvariantCulture);
        clock = new LentTime(start);
        Server = new StartedServer(clock, setContent: content, luck: seed);
        folder = Server.PlayerFolder;
        line = new TroubledLine(seed, trouble, KillServer, KeepFolder);
        habits = [.. typeof(IHabit).Assembly.GetTypes()
            .Where(type => type is { IsClass: true, IsAbstract: false } && type.IsAssignableTo(typeof(IHabit)))
            .Select(type => (IHabit)Activator.CreateInstance(type)!)
            .OrderBy(habit => habit.Place).ThenBy(habit => habit.GetType().Name, StringComparer.Ordinal)];
        StartGame();
        if (prepare != null)
        {
            Server.Change(Player.GetPlayFabId(), prepare);
            CloseGame();
            StartGame();
        }
    }

    /// <summary>Raised after each action, with its name.</summary>
    public event Action<string>? OnActed;

    /// <summary>Raised just before the player presses a button, with everything around it in view.</summary>
    public event Action<Component>? OnPressing;

    /// <summary>Raised after a start, and after a return from hours in the background, before any news is shown.</summary>
    public event Action<Router>? OnStarted;

    /// <summary>Set to false to skip the comparison of balances, where only the player's progress matters.</summary>
    public bool HasEqualBooks { get; init; } = true;

    public Skill Skill { get; }
    public Random Luck { get; }
    public Account Account { get; } = new();
    public StartedServer Server { get; }

    /// <summary>All faults so far, each with the call it hit.</summary>
    public IReadOnlyCollection<(Trouble Kind, string Call)> Troubles => line.Past;

    /// <summary>The running game. A later visit may have another one.</summary>
    public StartedGame Game => game ?? throw new InvalidOperationException("The game is closed.");
    public Player Player => Models.Player;
    public Router Router => Keep(ref router);
    public GamePlayManager Board => Keep(ref board);

    /// <summary>The canvas of raids, which is empty between them.</summary>
    public MiniGamesCanvas Raids => raids.Exists() ? raids : raids = Router.SceneObject.GetAllBelow<MiniGamesCanvas>().Single();
    public DateTimeOffset Now => clock.GetUtcNow();
    public int Day => (Now.Date - start.Date).Days + 1;

    /// <summary>The planned end of the visit. After it, the player only finishes what has begun.</summary>
    public DateTimeOffset EndOfVisit { get; private set; }

    /// <summary>The energy of all turns so far, without that of lite mode.</summary>
    public long EnergyUsed { get; internal set; }

    /// <summary>Whether the energy is enough for the smallest bet. That of lite mode doesn't count.</summary>
    public bool HasEnergy => Player.GetCurrency(Currencies.STEPS) >= Models.Game.bet.GetPossibleBets(0)[0];

    /// <summary>Whether the player can reach another island. The last one has no buildings yet.</summary>
    public bool HasIslandsAhead => Player.Level < Managers.Islands.MaxLevel;

    internal Managers Managers => Keep(ref manager).Managers!;
    internal Models Models => Keep(ref manager).Models;

    /// <summary>Plays a number of days, each until midnight. The first visit begins at once.</summary>
    public void PlayDays(int days)
    {
        for (int day = 0; day < days; day++)
        {
            DateTimeOffset midnight = new(Now.Date.AddDays(1), TimeSpan.Zero);
            PlayUntil(midnight);
            Visit(midnight, TimeSpan.Zero);
        }
    }

    /// <summary>Plays at the hours that <see cref="Skill"/> chooses. The first visit begins at once.</summary>
    public void PlayUntil(DateTimeOffset end) => PlayUntil(end, () => false);

    /// <summary>Plays until that time, or until the condition is true after a visit.</summary>
    public void PlayUntil(DateTimeOffset end, Func<bool> isThere)
    {
        for (DateTimeOffset visit = Now; visit < end && !isThere(); visit = Skill.NextVisit(Now))
        {
            Visit(visit, TimeSpan.FromMinutes(Skill.LongestVisit));
            if (trouble.HasFlag(Trouble.ClosedGame) && Luck.Next(VISITS_PER_CLOSING) == 0)
                CloseGame();
        }
    }

    /// <summary>Presses a button when it is free, unless it disappears first or a popup needs an answer.</summary>
    public void Press(Component button) => Press(button, isGone: () => false);

    private void Press(Component button, Func<bool> isGone)
    {
        // A button that has just appeared may disappear again soon.
        Game.Run(0.5f);
        try
        {
            Game.RunUntil(() => !button.Exists() || !button.SceneObject.IsActiveInScene || HeadlessGame.CanClick(button)
                || HasNewsBefore(button) || isGone());
        }
        catch (TimeoutException)
        {
            // Throws with the name of the object that covers the button.
            Game.Click(button);
        }

        if (button.Exists() && button.SceneObject.IsActiveInScene && HeadlessGame.CanClick(button))
        {
            OnPressing?.Invoke(button);
            Game.Click(button);
        }
    }

    /// <summary>Opens a badge that shows a number. Returns false if there is none, or if the board is busy.</summary>
    public bool OpenBadge(string name)
    {
        if (Board.IsTurnInProgress || Board.IsGrantingGaeInProgress || Router.popUps.OpenPopupsAmount > 0 || Router.popUps.HasEventsInStack()
            || Router.Find<Sticker>(name) is not { badge.IsShown: true, SceneObject.IsActiveInScene: true } badge || !HeadlessGame.CanClick(badge))
            return false;

        // The content of the last popup may be opening another page now.
        MenuTab board = Router.menuTabs.GetTab(MenuTabConstants.GAME_TAB_NAME)!;
        Press(badge, isGone: () => !board.IsSelected());
        Game.Run(1f);
        return true;
    }

    /// <summary>Caches components that habits need in each frame, until their scene is unloaded.</summary>
    private T Keep<T>(ref T? known) where T : Component => known.Exists() ? known : known = Game.Find<T>();

    /// <summary>Whether a popup lies over the button. Popups of an event's scene count too, which lie below those of the game.</summary>
    private bool HasNewsBefore(Component button)
    {
        if (Game.Host.Scenes.Find<ConnectionLostPopup>() != null && button.SceneObject.GetAbove<ConnectionLostPopup>() == null)
            return true;

        PopUp? own = button.SceneObject.GetAbove<PopUp>();
        return Game.Host.Scenes.FindAll<Popups>().Where(queue => queue == Router.popUps || own == null)
            .SelectMany(queue => queue.OpenPopups).Any(popup => popup.SceneObject.IsActiveInScene && popup != own);
    }

    public void CloseGame()
    {
        clock.StandAt(Now);
        game!.Dispose();
        (game, manager, router, board, notedReports) = (null, null, null, null, 0);
    }

    public void Dispose()
    {
        game?.ExpectsErrors = true;
        game?.Dispose();
        Server.Dispose();
    }

    /// <summary>Runs habits until none finds anything to do, or the visit's time is over.</summary>
    private void Visit(DateTimeOffset start, TimeSpan length)
    {
        try
        {
            EndOfVisit = start + length;
            line.IsOnBoard = false;
            Survive(() => WaitUntil(start));
            Survive(() =>
            {
                line.IsOnBoard = true;
                while (Act())
                {
                    if (Now > EndOfVisit + longestEnd)
                        throw new TimeoutException($"The simulated player is stuck after {lastAction}.");
                }

                if (HasEqualBooks)
                    CompareBooks();
            });
        }
        catch (Exception failure)
        {
            throw new SimulationException($"Day {Day} with seed {seed}, {Now:yyyy-MM-dd HH:mm:ss}. {failure.Message}\n"
                + $"What had gone wrong: {string.Join(", ", line.Past.TakeLast(3).DefaultIfEmpty((Trouble.None, "nothing")))}\n"
                + $"What the game had reported: {string.Join(", ", game?.Events.TakeLast(LAST_REPORTS).Select(Write) ?? [])}\n"
                + $"In view: {string.Join(", ", game?.Host.Scenes.FindAll<PopUp>().Select(popup => popup.id) ?? [])}", failure);
        }
    }

    private bool Act()
    {
        if (habits.Select(habit => habit.Act(this)).FirstOrDefault(action => action != null) is not { } action)
            return false;

        lastAction = action;

        // The game reports the tutorial's result only at its end, so balances are compared from then on.
        if (HasEqualBooks && !Player.IsInTutorial)
        {
            Note(action);

            // Prizes wait until the player is back on the board, also those won before the event's scene was opened. They come one after the other,
            // and a bar may bring many wheels.
            if (!Router.transitions.IsGameSceneActive() || Router.popUps.FindShown<PlayablePromotionGamePopup>() != null)
                lastAway = Now;
            else if (Now - lastAway > longestWay)
                ThrowDifferences(Now - longestWay);
        }

        OnActed?.Invoke(action);
        return true;
    }

    /// <summary>Runs the work, and repeats it with a new game if the game is killed meanwhile.</summary>
    private void Survive(Action doing)
    {
        while (true)
        {
            try
            {
                doing();
                return;
            }
            catch (GameKilledException)
            {
                line.IsOnBoard = false;
                CloseGame();
                StartGame();
                Note("a start after the game was killed");
            }
        }
    }

    private void Note(string action)
    {
        lock (serverAccess)
        {
            Account.Note(
                Now, action, Player.virtualCurrency, Server.Look(Player.GetPlayFabId(), player => player.Balances.All()),
                Game.Events.Skip(notedReports).Select(Write));
        }

        notedReports = Game.Events.Count;
    }

    private static string Write(IReadOnlyDictionary<string, string> sent) => $"{sent["table"]} {sent["event"]}";

    /// <summary>Waits until the balances are equal. A prize's popup may open only now, and is answered.</summary>
    private void CompareBooks()
    {
        lastAway = Now;
        for (DateTimeOffset end = Now + longestWay; Now < end; Game.Run(1f))
        {
            Note("a moment of rest");
            if (Account.Describe(Now) == "")
                return;

            Act();
        }

        ThrowDifferences(Now);
    }

    private void ThrowDifferences(DateTimeOffset since)
    {
        if (Account.Describe(since) is { Length: > 0 } differences)
            throw new InvalidOperationException(differences);
    }

    private void WaitUntil(DateTimeOffset time)
    {
        if (game == null)
        {
            clock.StandAt(time);
            StartGame();
        }
        else if (time > Now)
        {
            // After hours in the background the game restarts by itself.
            game.Leave((float)(time - Now).TotalSeconds);
            game.Run(3f);
            game.RunToBoard();
            game.Run(1f);
        }
    }

    private void StartGame()
    {
        while (game == null)
        {
            line.BeginGame();
            game = new RunningGame(Server, folder, Now, line, Luck.Next()) { ExpectsErrors = trouble != Trouble.None };
            game.OnBoardThere += router => OnStarted?.Invoke(router);
            clock.Source = game.Host.Clock.Provider;
            try
            {
                game.Start();
                game.RunToBoard();
                game.Run(1f);
            }
            catch (GameKilledException)
            {
                CloseGame();
            }
        }
    }

    private void KillServer()
    {
        lock (serverAccess)
            Server.Kill();
    }

    /// <summary>Copies the data folder at the moment of the kill, because the old game may still write to it while it is disposed.</summary>
    private void KeepFolder()
    {
        string kept = $"{Server.PlayerFolder}-{line.Past.Count}";
        foreach (string file in Directory.GetFiles(folder, "*", SearchOption.AllDirectories).Where(file => Path.GetExtension(file) != ".lock"))
        {
            string copy = Path.Combine(kept, Path.GetRelativePath(folder, file));
            Directory.CreateDirectory(Path.GetDirectoryName(copy)!);
            try
            {
                File.Copy(file, copy);
            }
            catch (IOException)
            {
                // The file belongs to a call that was just answered, or it is being written. It is left out.
            }
        }

        folder = kept;
    }
}
