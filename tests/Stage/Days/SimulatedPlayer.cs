using Kestrane.Ombrix;
using Kestrane.Server;
using Kestrane.Tarnhold;
using Kestrane.Tolvik;
using CultureInfo = System.Globalization.CultureInfo;

namespace Kestrane.Stage;

/// <summary>
/// Somebody who plays for days: visits the game, does what her habits find to do, leaves and comes back, all of it in the real
/// game against the real server. At every midnight both must have the same balances.
/// </summary>
public sealed class SimulatedPlayer : IDisposable
{
    private const int VISITS_PER_CLOSING = 3, LAST_REPORTS = 12;

    /// <summary>For an island that is just being finished, say.</summary>
    private static readonly TimeSpan longestEnd = TimeSpan.FromMinutes(10);

    /// <summary>So long something can be on its way between game and server, or wait to be collected, while she plays.</summary>
    private static readonly TimeSpan longestWay = TimeSpan.FromMinutes(2);

    private readonly int seed;
    private readonly Trouble trouble;
    private readonly LentTime clock;
    private readonly TroubledLine line;
    private readonly IHabit[] habits;
    private readonly DateTimeOffset start;

    /// <summary>Held by whoever needs the server to stay.</summary>
    private readonly Lock serverAccess = new();

    /// <summary>The device's. A game that is killed leaves another one.</summary>
    private string folder;
    private RunningGame? game;
    private GameManager? manager;
    private Router? router;
    private GamePlayManager? board;
    private MiniGamesCanvas? raids;
    private string lastAction = "";
    private int notedReports;

    /// <summary>When she was last in the scene of an event.</summary>
    private DateTimeOffset lastAway;

    /// <param name="seed">Decides everything that is left to chance here. A failure names it.</param>
    /// <param name="at">When she starts the game for the first time, such as "2026-01-10T19:00:00Z".</param>
    /// <param name="prepare">Changes her record before that.</param>
    /// <param name="content">Joined over the server's own, by name, as for a <see cref="PlayedBoard"/>.</param>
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
        habits = [.. typeof(IHabit).Assembly.GetTypes().Where(type => type is { IsClass: true, IsAbstract: false } && type.IsAssignableTo(typeof(IHabit)))
            .Select(type => (IHabit)Activator.CreateInstance(type)!).OrderBy(habit => habit.Place).ThenBy(habit => habit.GetType().Name, StringComparer.Ordinal)];
        StartGame();
        if (prepare != null)
        {
            Server.Change(Player.GetPlayFabId(), prepare);
            CloseGame();
            StartGame();
        }
    }

    /// <summary>With what she has done just now.</summary>
    public event Action<string>? OnActed;

    /// <summary>She is about to press that, and has seen enough of what is around it.</summary>
    public event Action<Component>? OnPressing;

    /// <summary>She has started the game, or come back to it after hours, and is about to hear what is new.</summary>
    public event Action<Router>? OnStarted;

    /// <summary>False for whoever only wants to know how far she comes.</summary>
    public bool HasEqualBooks { get; init; } = true;

    public Skill Skill { get; }
    public Random Luck { get; }
    public Account Account { get; } = new();
    public StartedServer Server { get; }

    /// <summary>What has gone wrong so far, and with which call.</summary>
    public IReadOnlyCollection<(Trouble Kind, string Call)> Troubles => line.Past;

    /// <summary>The game that runs now: after a visit it may be another one.</summary>
    public StartedGame Game => game ?? throw new InvalidOperationException("The game is closed.");
    public Player Player => Models.Player;
    public Router Router => Keep(ref router);
    public GamePlayManager Board => Keep(ref board);

    /// <summary>Where raids are played: empty between them.</summary>
    public MiniGamesCanvas Raids => raids.Exists() ? raids : raids = Router.SceneObject.GetAllBelow<MiniGamesCanvas>().Single();
    public DateTimeOffset Now => clock.GetUtcNow();
    public int Day => (Now.Date - start.Date).Days + 1;

    /// <summary>From then on she only brings to an end what has begun.</summary>
    public DateTimeOffset EndOfVisit { get; private set; }

    /// <summary>False on the last one, where there is nothing to build yet.</summary>
    public bool HasIslandsAhead => Player.Level < Managers.Islands.MaxLevel;

    internal Managers Managers => Keep(ref manager).Managers!;
    internal Models Models => Keep(ref manager).Models;

    /// <summary>Until the midnight after so many days have begun. The first visit is at once.</summary>
    public void PlayDays(int days)
    {
        for (int day = 0; day < days; day++)
        {
            DateTimeOffset midnight = new(Now.Date.AddDays(1), TimeSpan.Zero);
            PlayUntil(midnight);
            Visit(midnight, TimeSpan.Zero);
        }
    }

    /// <summary>Only at her usual hours. The first visit is at once.</summary>
    public void PlayUntil(DateTimeOffset end) => PlayUntil(end, () => false);

    /// <summary>The same until she has got there, if that is earlier.</summary>
    public void PlayUntil(DateTimeOffset end, Func<bool> isThere)
    {
        for (DateTimeOffset visit = Now; visit < end && !isThere(); visit = Skill.NextVisit(Now))
        {
            Visit(visit, TimeSpan.FromMinutes(Skill.LongestVisit));
            if (trouble.HasFlag(Trouble.ClosedGame) && Luck.Next(VISITS_PER_CLOSING) == 0)
                CloseGame();
        }
    }

    /// <summary>Presses a button as soon as nothing is in its way, unless it goes away before that or a popup wants an answer first.</summary>
    public void Press(Component button)
    {
        // What has just appeared may not be meant for long.
        Game.Run(0.5f);
        try
        {
            Game.RunUntil(() => !button.Exists() || !button.SceneObject.IsActiveInScene || HeadlessGame.CanClick(button) || HasNewsBefore(button));
        }
        catch (TimeoutException)
        {
            // Says what is in the way.
            Game.Click(button);
        }

        if (button.Exists() && button.SceneObject.IsActiveInScene && HeadlessGame.CanClick(button))
        {
            OnPressing?.Invoke(button);
            Game.Click(button);
        }
    }

    /// <summary>Follows the number on a badge, unless she is busy with something else or there is none.</summary>
    public bool OpenBadge(string name)
    {
        if (Board.IsTurnInProgress || Board.IsGrantingGaeInProgress || Router.popUps.OpenPopupsAmount > 0 || Router.popUps.HasEventsInStack()
            || Router.Find<Sticker>(name) is not { badge.IsShown: true, SceneObject.IsActiveInScene: true } badge || !HeadlessGame.CanClick(badge))
            return false;

        Press(badge);
        Game.Run(1f);
        return true;
    }

    /// <summary>Habits ask for these in each frame. They go with their scene.</summary>
    private T Keep<T>(ref T? known) where T : Component => known.Exists() ? known : known = Game.Find<T>();

    /// <summary>An event's scene has popups of its own, below the game's.</summary>
    private bool HasNewsBefore(Component button)
    {
        if (Game.Host.Scenes.Find<ConnectionLostPopup>() != null && button.SceneObject.GetAbove<ConnectionLostPopup>() == null)
            return true;

        PopUp? own = button.SceneObject.GetAbove<PopUp>();
        return Game.Host.Scenes.FindAll<Popups>().Where(queue => queue == Router.popUps || own == null)
            .SelectMany(queue => queue.OpenPopups).Any(popup => popup.SceneObject.IsActiveInScene && popup != own);
    }

    /// <summary>Until the next visit.</summary>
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

    /// <summary>Ends when there is nothing left to do, or only what takes time that she hasn't got.</summary>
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
                        throw new TimeoutException($"She can't get away from {lastAction}.");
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

        // The server hears how the tutorial has ended, and counts from there on.
        if (HasEqualBooks && !Player.IsInTutorial)
        {
            Note(action);

            // Prizes wait until she is back, also those that she had won before she went there.
            if (!Router.transitions.IsGameSceneActive())
                lastAway = Now;
            else if (Now - lastAway > longestWay)
                ThrowDifferences(Now - longestWay);
        }

        OnActed?.Invoke(action);
        return true;
    }

    /// <summary>When the game is killed meanwhile, she starts it again and goes on with what she was doing.</summary>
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

    private void CompareBooks()
    {
        for (DateTimeOffset end = Now + longestWay; Now < end; Game.Run(1f))
        {
            Note("a moment of rest");
            if (Account.Describe(Now) == "")
                return;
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
            // After hours the game begins anew by itself.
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

    /// <summary>As the device has it at this moment, whatever the game may still do before it is put away.</summary>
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
                // A call that has been answered meanwhile, or something that is being written down just now.
            }
        }

        folder = kept;
    }
}
