using System.Globalization;
using Kestrane.Ombrix;
using Kestrane.Telemetry;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>Starts the game and stays through all scenes until the game restarts. The only class that knows all managers.</summary>
public sealed partial class GameManager : Component
{
    private const string FIRST_SCENE = "StartingScene";
    private const string GAME_SCENE = "Game";
    private const string START_FAILED_POPUP = "startFailedPopup";
    private const string DISK_FULL = "There is no room left for your islands. Please free some space on this device.";
    private const string NEWER_FILE = "A newer version of the game has saved your islands. Please start that one; nothing is lost.";
    private const string READ_ONLY = "Your islands can't be saved. Please allow the game to write in {0}";
    private const string WRONG_KEY =
        "This server doesn't accept the game's key. Start the game again with the right one, behind --key-file or --key.";
    private const long LEAST_FREE_BYTES = 1024 * 1024;
    private const float FULL_FRAME_RATE_SECONDS = 3f;

    [SceneData] internal GameConfig gameConfig = null!;
    [SceneData] internal LoginManager loginManager = null!;
    [SceneData] internal LoadingScreen loadingScreen = null!;
    [SceneData] internal SoundManager soundManager = null!;

    private readonly Tracer tracer = Tracer.Instance;
    private Client? client;
    private Nakama.ISession? loginBeforeAbsence;

    /// <summary>Another GameManager runs already, so this one destroys itself without touching it.</summary>
    private bool isSecond;

    /// <summary>Null until the board's scene is loaded.</summary>
    private Router? router;

    internal Models Models { get; private set; } = null!;

    /// <summary>Null until the start has created them.</summary>
    internal Managers? Managers { get; private set; }

    /// <summary>The popups of the current screen. Those of the board are hidden behind the loading screen until everything is bound.</summary>
    private Popups MainPopups => isSceneBound ? router!.popUps : loginManager.GetPopups;

    public override void Created()
    {
        base.Created();
        isSecond = Host.Scenes.FindAll<GameManager>().Any(other => other != this);
        if (isSecond)
        {
            SceneObject.Destroy();
            return;
        }

        SceneObject.SurviveSceneLoads();
        VirtualCursorController.Ensure(Host);
        FullScreen.Restore(Host);
        StartRoutine(SetRefreshRateToBeMaximum());
        lastSeen = lastPress = Clock.Provider.GetUtcNow();
        Host.App.OnFocusChanged += OnApplicationFocus;
        Host.App.OnQuit += tracer.Dispose;
    }

    public override void Started()
    {
        base.Started();
        if (isSecond)
            return;

        (loginBeforeAbsence, gameConfig.LoginBeforeAbsence) = (gameConfig.LoginBeforeAbsence, null);
        Start().Forget("Starting the game");
    }

    public override void Destroyed()
    {
        base.Destroyed();
        if (isSecond)
            return;

        Host.App.OnFocusChanged -= OnApplicationFocus;
        Host.App.OnQuit -= tracer.Dispose;
        End();
    }

    private async Task Start()
    {
        try
        {
            await Initialize();

            // The player may have gone on elsewhere meanwhile, where a login would throw them out.
            if (loginBeforeAbsence == null || await client!.Holds(loginBeforeAbsence))
                await StartLoading();
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            Host.Report("The game can't start", failure);
            SendEvent("StartLoading_exception", failure.ToString());
            await OpenBeforeReload(START_FAILED_POPUP, Explain(failure));
        }
    }

    /// <summary>A message for the player; null when there is nothing more precise than that the start has failed.</summary>
    private string? Explain(Exception failure) => failure switch
    {
        TolvikException { error: TolvikErrorCode.KeyRefused } => WRONG_KEY,
        StartRefusedException => failure.Message,
        IOException { InnerException: NotSupportedException } => NEWER_FILE,
        _ when IsDiskFull() => DISK_FULL,
        UnauthorizedAccessException => string.Format(CultureInfo.InvariantCulture, READ_ONLY, Host.App.DataFolder),
        _ => null
    };

    private bool IsDiskFull()
    {
        try
        {
            return new DriveInfo(Host.App.DataFolder).AvailableFreeSpace < LEAST_FREE_BYTES;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or ArgumentException)
        {
            // The folder is on a network drive, or is gone.
            Host.Note($"The free disk space can't be read: {error.Message}");
            return false;
        }
    }

    private async Task Initialize()
    {
        if (gameConfig.StartServer is { } startServer)
            gameConfig.serverEntries = [await ProgressRescue.Run(startServer, loginManager.GetPopups)];

        ServerEntry server = gameConfig.FindServerEntry(gameConfig.host, Host);
        client = new Client(gameConfig.titleId, server.hostname, server.port, server.key, server.ssl, Host, gameConfig.WrapTransport);
        client.OnSessionRevoked += OnSessionRevoked;
        client.OnNetwrokConnectionUnreachable += () => SendEvent("network_unreachable");
        NetworkUIManager.Of(Host).Follow(client);

        // Without a network, all requests that follow would run into their timeouts. The game's own server needs none.
        if (gameConfig.StartServer == null)
            await client.netManager.WaitForNetwork();

        if (gameConfig.IsProduction)
            await new MaintenanceGate(client.Address, Host).WaitUntilOpen(UntilDestroyed);
    }

    private IEnumerator<Wait> SetRefreshRateToBeMaximum()
    {
        double deadline = Clock.RealTime + FULL_FRAME_RATE_SECONDS;
        yield return Wait.Frame;
        while (Clock.RealTime <= deadline)
        {
            Host.App.TargetFrameRate = Math.Max(Host.App.TargetFrameRate, Host.App.DisplayRefreshRate);
            yield return Wait.Frame;
        }
    }

    /// <summary>Runs once, whether the game restarts or ends.</summary>
    private void End()
    {
        tracer.Reset();
        EventsManager.Instance.Dispose();
        Managers?.Dispose();
        Managers = null;
        client?.Dispose();
        client = null;
    }
}
