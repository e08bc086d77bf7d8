using Kestrane.Ombrix;
using Kestrane.Telemetry;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>
/// Starts the game, and stays with it through all scenes until it is started anew. It is the only place that knows everybody.
/// </summary>
public sealed partial class GameManager : Component
{
    private const string FIRST_SCENE = "StartingScene";
    private const float FULL_FRAME_RATE_SECONDS = 3f;

    [SceneData] internal GameConfig gameConfig = null!;
    [SceneData] internal LoginManager loginManager = null!;

    private readonly Tracer tracer = Tracer.Instance;
    private Client? client;
    private Models models = null!;
    private Managers? managers;

    public override void Created()
    {
        base.Created();
        SceneObject.SurviveSceneLoads();
        Host.App.HasVerticalSync = false;
        StartRoutine(SetRefreshRateToBeMaximum());
    }

    public override void Started()
    {
        base.Started();
        Initialize().Forget("Starting the game");
    }

    public override void Destroyed()
    {
        base.Destroyed();
        End();
    }

    private async Task Initialize()
    {
        try
        {
            await ConnectClient();
            await StartLoading();
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            Host.Report("The game can't start", failure);
        }
    }

    private async Task ConnectClient()
    {
        if (gameConfig.StartServer is { } startServer)
            gameConfig.serverEntries = [await startServer()];

        ServerEntry server = gameConfig.FindServerEntry(gameConfig.host, Host);
        client = new Client(gameConfig.titleId, server.hostname, server.port, server.key, server.ssl, Host);
        NetworkUIManager.Of(Host).Follow(client);
    }

    private IEnumerator<Wait> SetRefreshRateToBeMaximum()
    {
        float deadline = Clock.RealTime + FULL_FRAME_RATE_SECONDS;
        yield return Wait.Frame;
        while (Clock.RealTime <= deadline)
        {
            Host.App.TargetFrameRate = Math.Max(Host.App.TargetFrameRate, Host.App.DisplayRefreshRate);
            yield return Wait.Frame;
        }
    }

    private void End()
    {
        tracer.Reset();
        EventsManager.Instance.Dispose();
        managers?.Dispose();
        client?.Dispose();
        client = null;
    }
}
