using Kestrane.Ombrix;
using Kestrane.Platform;
using Kestrane.Server;
using Kestrane.Tarnhold;
using Kestrane.Tolvik;

namespace Kestrane.Stage;

/// <summary>The whole game from its first screen on. If it is started again with the same data folder, it has the same player.</summary>
public class StartedGame : HeadlessGame
{
    private const float PATIENCE = 60f;
    private const int LINES_OF_LOG = 30;

    private GameManager? manager;

    public StartedGame(StartedServer server, DateTimeOffset? start = null) : this(server.Address, server.Key, server.PlayerFolder, start) =>
        ErrorsOutside = server.TakeErrors;

    public StartedGame(Uri server, string key, string dataFolder, DateTimeOffset? start = null, int? luck = null)
        : base(typeof(Client).Assembly, dataFolder, start, luck)
    {
        Config = Host.Assets.Load<GameConfig>("GameConfig").Result!;
        Config.Platform = new PlatformServices { Links = new NoBrowser() };
        Config.serverEntries = [new(Config.host, server.Host, key, server.Port, ssl: false)];
        EventsManager.Instance.OnEvent += Record;
    }

    public GameConfig Config { get; }

    public List<IReadOnlyDictionary<string, string>> Events { get; } = [];

    /// <summary>
    /// The reports in <see cref="Events"/>, in a form that is easy to read. Those that have reached the server are in
    /// <see cref="StartedServer.Reports"/>.
    /// </summary>
    public IEnumerable<Report> Reports => Events.Select(sent => new Report(sent));

    public Player Player => Manager.Models.Player;

    public bool IsOnBoard => Host.Scenes.Loaded is [{ Name: "Game" }] && Host.Scenes.Active.Name == "Game";

    /// <summary>Cached until the game restarts, because tests need it in every frame.</summary>
    private protected GameManager Manager => manager.Exists() ? manager : manager = Find<GameManager>();

    public void Start() => this.Await(Host.Scenes.LoadAlone("StartingScene"));

    public bool Sees<T>() where T : Component => Host.Scenes.Find<T>() != null;

    /// <summary>Answers all questions of the start until the board is shown.</summary>
    public void RunToBoard() => RunAndAnswerUntil(() => IsOnBoard);

    /// <summary>
    /// Answers all questions until the condition is true. The timeout counts both game time and real time, because a busy machine needs more
    /// of the latter.
    /// </summary>
    /// <param name="what">The text of the condition; filled in by the compiler.</param>
    public void RunAndAnswerUntil(Func<bool> condition, [CallerArgumentExpression(nameof(condition))] string what = "")
    {
        long start = TimeProvider.System.GetTimestamp();
        while (true)
        {
            try
            {
                RunUntil(
                    () =>
                    {
                        Answer();
                        return condition();
                    },
                    PATIENCE,
                    what);
                return;
            }
            catch (TimeoutException) when (TimeProvider.System.GetElapsedTime(start).TotalSeconds < PATIENCE)
            {
            }
            catch (TimeoutException late)
            {
                throw new TimeoutException(
                    $"{late.Message}\n{string.Join('\n', File.ReadLines(Path.Combine(Host.App.DataFolder, "log.txt")).TakeLast(LINES_OF_LOG))}",
                    late);
            }
        }
    }

    public override void Dispose()
    {
        EventsManager.Instance.OnEvent -= Record;
        base.Dispose();
    }

    private void Answer()
    {
        if (Host.Scenes.Find<DynamicPopup>() is not { confirmButton: { } confirm } popup || !popup.SceneObject.IsActiveInScene)
            return;

        Run(0.5f);
        Click(confirm);
        RunUntil(() => !popup.SceneObject.Exists() || !popup.SceneObject.IsActive);
    }

    private void Record(IReadOnlyDictionary<string, string> sent) => Events.Add(sent);
}
