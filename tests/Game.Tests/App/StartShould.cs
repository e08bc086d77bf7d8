using Kestrane.Ombrix;
using Kestrane.Stage;
using Kestrane.Tarnhold;

namespace Kestrane.Tests.App;

public sealed class StartShould : IDisposable
{
    private const float LONG_ABSENCE_SECONDS = 7201f;

    private readonly StartedServer server = new(TimeProvider.System);
    private readonly string folder = Directory.CreateTempSubdirectory("game-").FullName;

    public void Dispose()
    {
        server.Dispose();
        Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public void LeadToTheBoardAndAskOnlyOnce()
    {
        string player;
        using (var first = new StartedGame(server, folder))
        {
            first.Start();
            first.RunToBoard();
            first.RunUntil(() => first.Find<PlayButton>().isInteractable);
            first.Press(first.Find<PlayButton>());
            Assert.True(first.Find<GamePlayManager>().IsTurnInProgress);
            player = first.Player.GetPlayFabId();
        }

        using var second = new StartedGame(server, folder);
        second.Start();
        second.RunUntil(() => second.IsOnBoard);
        Assert.Equal(player, second.Player.GetPlayFabId());
    }

    [Fact]
    public void WaitForAServerThatIsNotThere()
    {
        server.Stop();
        using var game = new StartedGame(server, folder) { ExpectsErrors = true };
        game.Start();
        game.RunUntil(() => game.Sees<ConnectionLostPopup>(), 600f);

        server.Start();
        game.Run(0.5f);
        game.Click(game.Find<ConnectionLostPopup>().retry);
        game.RunToBoard();
    }

    [Fact]
    public void SayThatItHasFailedAndTryAgain()
    {
        using var game = new StartedGame(server, folder) { ExpectsErrors = true };
        ServerEntry[] entries = game.Config.serverEntries;
        game.Config.serverEntries = [];
        game.Start();
        game.RunUntil(() => game.Host.Scenes.FindByName("startFailedPopup") != null);
        Assert.Contains(game.Events, sent => sent["event"] == "StartLoading_exception" && sent["table"] == "error");

        game.Config.serverEntries = entries;
        game.Run(0.5f);
        game.Click(game.Host.Scenes.FindByName("startFailedPopup")!.Get<PopUp>()!.actionButton!);
        game.RunToBoard();
    }

    [Fact]
    public void BeginAnewAfterALongAbsence()
    {
        using var game = new StartedGame(server, folder);
        game.Start();
        game.RunToBoard();
        GameManager first = game.Find<GameManager>();

        game.Leave(LONG_ABSENCE_SECONDS);
        game.RunUntil(() => !game.IsOnBoard);
        game.RunToBoard();
        Assert.NotSame(first, game.Find<GameManager>());
    }

    [Fact]
    public void LeaveNothingBehindWhenItBeginsAnew()
    {
        using var process = new ServerProcess();
        using var game = new StartedGame(process.Address, process.Key, folder);
        game.Start();
        game.RunToBoard();

        List<WeakReference> old = [];
        long afterSecond = 0;
        for (int reload = 1; reload <= 20; reload++)
        {
            Reload(game, old);
            if (reload == 2)
                afterSecond = GC.GetTotalMemory(forceFullCollection: true);
        }

        // The library lets go of a closed line with its next ping.
        long atEnd = afterSecond * 2;
        for (int seconds = 0; seconds < 15 && atEnd > afterSecond * 1.1; seconds++)
        {
            game.Host.HoldClockFor(Task.Delay(TimeSpan.FromSeconds(1), TimeProvider.System));
            game.RunFrame();
            atEnd = GC.GetTotalMemory(forceFullCollection: true);
        }

        Assert.Empty(old.Where(reference => reference.IsAlive).Select(reference => reference.Target!.GetType().Name + old.IndexOf(reference)));
        Assert.InRange(atEnd, 0, afterSecond * 1.1);
    }

    /// <summary>A method of its own, so that nothing on the stack holds what should be gone.</summary>
    [MethodImpl(MethodImplOptions.NoInlining)]
    private static void Reload(StartedGame game, List<WeakReference> old)
    {
        GameManager manager = game.Find<GameManager>();
        old.AddRange([new(manager), new(manager.Managers), new(manager.Models), new(game.Find<Router>()), new(game.Find<GamePlayManager>())]);

        // Two who ask for it get one new start.
        manager.ReloadScene();
        manager.ReloadScene();
        game.RunUntil(() => !game.IsOnBoard);
        game.RunToBoard();

        // Each time in the middle of a turn.
        game.Click(game.Find<PlayButton>());
        game.Events.Clear();
    }
}
