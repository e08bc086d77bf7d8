using System.Globalization;
using System.Net;
using Kestrane.Ombrix;
using Kestrane.Stage;
using Kestrane.Tarnhold;
using Kestrane.Tests.Backend;
using Kestrane.Tolvik;
using Microsoft.Data.Sqlite;

namespace Kestrane.Tests.App;

[Collection(nameof(Alone))]
public sealed class StartShould : IDisposable
{
    private const float LONG_ABSENCE_SECONDS = 7201f;

    private readonly StartedServer server = new(HeadlessGame.Today);

    public void Dispose() => server.Dispose();

    [Fact]
    public void LeadToTheBoardAndAskOnlyOnce()
    {
        string player;
        using (var first = new StartedGame(server))
        {
            first.Start();
            first.RunToBoard();
            first.RunUntil(() => first.Find<PlayButton>().isInteractable);
            first.Press(first.Find<PlayButton>());
            Assert.True(first.Find<GamePlayManager>().IsTurnInProgress);
            player = first.Player.GetPlayFabId();
        }

        using var second = new StartedGame(server);
        second.Start();
        second.RunUntil(() => second.IsOnBoard);
        Assert.Equal(player, second.Player.GetPlayFabId());
    }

    [Fact]
    public void LeadToTheBoardWhateverTheDeviceHasStored()
    {
        using var game = new StartedGame(server) { ExpectsErrors = true };
        foreach (string key in (string[])["BOOT_CONFIG_CACHE_DATA", "SEEN_FRIENDS_IDS_KEY", "SELF_EXCLUSION_CACHE_PROD"])
            game.Host.Preferences.SetText(key, "Not a document");

        game.Start();
        game.RunToBoard();
    }

    [Fact]
    public void LeadToTheBoardWhenAnOlderVersionHasLeftItsContent()
    {
        string content = Path.Combine(AppContext.BaseDirectory, "Content"), left = Path.Combine(content, "islands.json");
        File.Copy(Path.Combine(content, "islands/islands.json"), left);
        try
        {
            PlayOnOwnServer(game => game.RunToBoard());
        }
        finally
        {
            File.Delete(left);
        }
    }

    [Fact]
    public void WaitForAServerThatIsNotThere()
    {
        server.Stop();
        using var game = new StartedGame(server) { ExpectsErrors = true };
        game.Start();
        game.RunUntil(() => game.Sees<ConnectionLostPopup>());

        server.Start();
        game.Run(0.5f);
        game.Click(game.Find<ConnectionLostPopup>().retry);
        game.RunToBoard();
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void SayThatItHasFailedAndTryAgain(bool isFolderGone)
    {
        using var game = new StartedGame(server) { ExpectsErrors = true };
        if (isFolderGone)
            Directory.Delete(server.PlayerFolder, recursive: true);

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
    public void SayThatTheKeyIsWrong()
    {
        using var game = new StartedGame(server.Address, "another key", server.PlayerFolder) { ExpectsErrors = true };
        game.Start();
        game.RunUntil(() => game.Host.Scenes.FindByName("startFailedPopup") is { IsActiveInScene: true });

        Assert.Contains("--key", game.Host.Scenes.FindByName("startFailedPopup")!.Get<PopUp>()!.bodyTextHolder!.textEl!.Text);
        Assert.Contains("The server key is wrong", File.ReadAllText(Path.Combine(server.PlayerFolder, "log.txt")));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void ExplainWhatIsLeftOfDamagedIslandsAndGoOnFromThere(bool hasCopy)
    {
        string database = Path.Combine(server.PlayerFolder, "furrowmint.db"), copy = Path.ChangeExtension(database, ".copy.db");
        string before = PlayOnOwnServer(game => game.RunToBoard());
        using (FileStream file = File.OpenWrite(database))
            file.SetLength(file.Length / 2);

        if (!hasCopy)
            File.Delete(copy);

        string after = PlayOnOwnServer(game =>
        {
            game.RunUntil(() => game.Host.Scenes.FindByName("damagedProgressPopup") is { IsActiveInScene: true });
            PopUp popup = game.Host.Scenes.FindByName("damagedProgressPopup")!.Get<PopUp>()!;
            string saved = File.GetLastWriteTime(copy).ToString("dddd, d MMMM, HH:mm", CultureInfo.InvariantCulture);
            Assert.Contains(hasCopy ? $"a good copy from {saved}." : "only start over", popup.bodyTextHolder!.textEl!.Text);

            game.Run(0.5f);
            game.Click(popup.actionButton!);
            game.RunToBoard();
        }, expectsErrors: true);
        Assert.Equal(hasCopy, before == after);
        Assert.True(File.Exists(database + ".damaged"));
    }

    [Fact]
    public void TellThatTheLatestChangesAreLost()
    {
        string before = PlayOnOwnServer(game => game.RunToBoard());
        using (var database = new SqliteConnection($"Data Source={Path.Combine(server.PlayerFolder, "furrowmint.db")};Pooling=False"))
        {
            database.Open();
            using SqliteCommand expectMore = database.CreateCommand();
            expectMore.CommandText = "PRAGMA application_id = 1";
            expectMore.ExecuteNonQuery();
        }

        string after = PlayOnOwnServer(game =>
        {
            game.RunUntil(() => game.Host.Scenes.FindByName("damagedProgressPopup") is { IsActiveInScene: true });
            game.Run(0.5f);
            game.Click(game.Host.Scenes.FindByName("damagedProgressPopup")!.Get<PopUp>()!.actionButton!);
            game.RunToBoard();
        }, expectsErrors: true);
        Assert.Equal(before, after);
    }

    [Fact]
    public void OfferTheCopyWhereOneOfTheIslandsIsDamaged()
    {
        string before = PlayOnOwnServer(game => game.RunToBoard());
        using (var database = new SqliteConnection($"Data Source={Path.Combine(server.PlayerFolder, "furrowmint.db")};Pooling=False"))
        {
            database.Open();
            using SqliteCommand damage = database.CreateCommand();
            damage.CommandText = "UPDATE documents SET json = '{'";
            damage.ExecuteNonQuery();
        }

        string after = PlayOnOwnServer(game =>
        {
            game.RunAndAnswerUntil(() => game.Host.Scenes.FindByName("damagedProgressPopup") is { IsActiveInScene: true });
            PopUp popup = game.Host.Scenes.FindByName("damagedProgressPopup")!.Get<PopUp>()!;
            Assert.Contains("a good copy from", popup.bodyTextHolder!.textEl!.Text);

            game.Run(0.5f);
            game.Click(popup.actionButton!);
            game.RunToBoard();
        }, expectsErrors: true);
        Assert.Equal(before, after);
    }

    /// <summary>A crash of the computer may leave both copies of the preferences empty.</summary>
    [Fact]
    public void FindThePlayerAgainAfterThePreferencesAreLost()
    {
        string before = PlayOnOwnServer(game => game.RunToBoard());
        foreach (string file in (string[])["preferences.json", "preferences.copy.json"])
            File.WriteAllText(Path.Combine(server.PlayerFolder, file), "");

        Assert.Equal(before, PlayOnOwnServer(game => game.RunToBoard()));

        // A guest who has played on this server must not be taken for its owner.
        using (var database = new SqliteConnection($"Data Source={Path.Combine(server.PlayerFolder, "furrowmint.db")};Pooling=False"))
        {
            database.Open();
            using SqliteCommand join = database.CreateCommand();
            join.CommandText = "INSERT INTO players (id, name, created, last_seen) VALUES ('a guest', 'a guest', 0, 0)";
            join.ExecuteNonQuery();
        }

        foreach (string file in (string[])["preferences.json", "preferences.copy.json"])
            File.WriteAllText(Path.Combine(server.PlayerFolder, file), "");

        Assert.Equal(before, PlayOnOwnServer(game => game.RunToBoard()));
    }

    [Theory]
    [InlineData("A newer version of the game")]
    [InlineData("Please allow the game to write in")]
    public void ReportWhatKeepsItFromReadingUndamagedIslands(string reason)
    {
        const int LAST_BYTE_OF_VERSION = 63;
        string database = Path.Combine(server.PlayerFolder, "furrowmint.db"), copy = Path.ChangeExtension(database, ".copy.db");
        string before = PlayOnOwnServer(game => game.RunToBoard());
        byte[] islands = File.ReadAllBytes(database);
        File.Delete(database);
        if (reason.Contains("newer"))
        {
            byte[] newer = [.. islands];
            newer[LAST_BYTE_OF_VERSION] = 200;
            File.WriteAllBytes(database, newer);
        }
        else
        {
            // A folder in place of the file makes writing fail, even for an administrator.
            File.Delete(copy);
            Directory.CreateDirectory(database);
        }

        string after = PlayOnOwnServer(game =>
        {
            game.RunUntil(() => game.Host.Scenes.FindByName("startFailedPopup") is { IsActiveInScene: true });
            PopUp popup = game.Host.Scenes.FindByName("startFailedPopup")!.Get<PopUp>()!;
            Assert.Contains(reason, popup.bodyTextHolder!.textEl!.Text);

            if (Directory.Exists(database))
                Directory.Delete(database);
            File.WriteAllBytes(database, islands);
            game.Run(0.5f);
            game.Click(popup.actionButton!);
            game.RunToBoard();
        }, expectsErrors: true);
        Assert.Equal(before, after);
    }

    [Fact]
    public void PlayWithOtherContentOrReportWhatIsWrongWithIt()
    {
        string content = Path.Combine(server.PlayerFolder, "..", "other content");
        Directory.CreateDirectory(content);
        PlayOnOwnServer(
            game =>
            {
                game.RunUntil(() => game.Host.Scenes.FindByName("startFailedPopup") is { IsActiveInScene: true });
                PopUp popup = game.Host.Scenes.FindByName("startFailedPopup")!.Get<PopUp>()!;
                Assert.Contains(".json", popup.bodyTextHolder!.textEl!.Text);

                foreach (string file in Directory.GetFiles(Path.Combine(AppContext.BaseDirectory, "Content"), "*", SearchOption.AllDirectories))
                {
                    string copy = Path.Combine(content, Path.GetRelativePath(Path.Combine(AppContext.BaseDirectory, "Content"), file));
                    Directory.CreateDirectory(Path.GetDirectoryName(copy)!);
                    File.WriteAllText(copy, File.ReadAllText(file).Replace("\"GM\": 50, \"SH\": 1", "\"GM\": 77", StringComparison.Ordinal));
                }

                game.Run(0.5f);
                game.Click(popup.actionButton!);
                game.RunToBoard();
                Assert.Equal(77, game.Player.GetGems());
            },
            content, expectsErrors: true);
    }

    [Fact]
    public void ShowThePlayerThatTheBoardHasFailed()
    {
        using var game = new StartedGame(server) { ExpectsErrors = true };
        game.Config.MoreFeatures.Add(typeof(Broken));
        game.Start();
        game.RunAndAnswerUntil(() => game.Host.Scenes.FindByName("startFailedPopup") != null);

        game.Run(0.5f);
        game.Click(game.Host.Scenes.FindByName("startFailedPopup")!.Get<PopUp>()!.actionButton!);
        game.RunUntil(() => !game.Sees<Router>());
    }

    [Fact]
    public void LetThePlayerBuildWhenStartingTheBoardFails()
    {
        using var game = new StartedGame(server) { ExpectsErrors = true };
        GameManager manager = StartOne(game);
        MenuTabs? tabs = null;
        manager.OnStartGameScene += () => (tabs, game.Find<Router>().menuTabs) = (game.Find<Router>().menuTabs, null!);
        manager.OnSceneLoadingFailed += _ => game.Find<Router>().menuTabs = tabs!;
        game.RunToBoard();
        game.RunUntil(() => game.Find<PlayButton>().isInteractable);
        Assert.StartsWith("StartGameScene failed", game.Events.Single(sent => sent["event"] == "scene_loading_failed")["error"]);
    }

    [Fact]
    public void LetThePlayerBuildThoughTheTutorialFails()
    {
        using var open = new StartedServer(HeadlessGame.Today, setContent: new() { ["new-player"] = """{ "tutorial": true }""" });
        using var game = new StartedGame(open) { ExpectsErrors = true };
        StartOne(game).OnFinishStartGameScene += () => game.Find<CharacterSelectionPage>().SceneObject.Name = "lost";
        game.RunToBoard();
        game.RunUntil(() => !game.Player.IsInTutorial && game.Find<MainMenu>().SceneObject.IsActiveInScene);
        Assert.StartsWith("StartTutorial failed", game.Events.Single(sent => sent["event"] == "scene_loading_failed")["error"]);
    }

    [Fact]
    public void ReportOnceThatItTakesTooLongAndStillEndOnTheBoard()
    {
        bool isGone = false;
        var network = new FaultyNetwork
        {
            // The server fails after the board has appeared, when only the balances are missing.
            Answer = request => (isGone |= request.RequestUri!.AbsolutePath.EndsWith("GetPlayerVirtualCurrency", StringComparison.Ordinal))
                ? FaultyNetwork.Reply(HttpStatusCode.NotFound, """{"code":5,"message":"Not here"}""") : null
        };
        using var game = new StartedGame(server) { ExpectsErrors = true };
        game.Config.WrapTransport = network.Wrap;
        game.Start();
        game.RunAndAnswerUntil(() => isGone);
        game.Run(200f);
        Assert.Equal(
            "90 seconds passed StartLoading is not done.", Assert.Single(game.Events, sent => sent["event"] == "scene_loading_timeout")["error"]);
        Assert.Contains(game.Events, sent => sent["event"] == "network_unreachable" && sent["table"] == "quality");

        network.Answer = _ => null;
        game.Click(game.Find<ConnectionLostPopup>().retry);
        game.RunToBoard();
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void BeginAnewAfterALongAbsence(bool isLidClosed)
    {
        using var game = new StartedGame(server);
        game.Start();
        game.RunToBoard();
        GameManager first = game.Find<GameManager>();

        Leave(game, LONG_ABSENCE_SECONDS, isLidClosed);
        game.RunUntil(() => game.Host.Scenes.Find<GreetingMessageHandler>()?.greetingMessage.Text == "Welcome back!");
        game.RunToBoard();
        Assert.NotSame(first, game.Find<GameManager>());
    }

    [Fact]
    public void BeginAnewWhenNobodyWasThereForHours()
    {
        using var game = new StartedGame(server);
        game.Start();
        game.RunToBoard();
        game.FramesPerSecond = 1;
        game.Run(LONG_ABSENCE_SECONDS);
        Assert.True(game.IsOnBoard);

        game.FramesPerSecond = 60;
        game.Tap();
        game.RunUntil(() => !game.IsOnBoard);
        game.RunToBoard();
    }

    [Fact]
    public void GoOnForWhoeverOnlyWatchesAutoPlay()
    {
        using var game = new StartedGame(server);
        game.Start();
        game.RunToBoard();
        game.RunUntil(() => game.Find<PlayButton>().isInteractable);
        game.FramesPerSecond = 1;
        game.Run(LONG_ABSENCE_SECONDS);

        game.FramesPerSecond = 60;
        GamePlayManager board = game.Find<GamePlayManager>();
        board.StartBridge(isAutoBet: true, isBuildPerfect: true, speedMultiplier: 1f);
        game.RunUntil(() => !board.IsTurnInProgress);
        game.Tap();
        game.Run(3f);
        Assert.True(game.IsOnBoard && board.Exists());
    }

    [Fact]
    public void IgnoreASecondGameManager()
    {
        using var game = new StartedGame(server);
        game.Start();
        game.RunToBoard();
        GameManager first = game.Find<GameManager>();

        game.Host.Scenes.Active.Add<GameManager>();
        game.Run(1f);
        Assert.Same(first, game.Find<GameManager>());
        Assert.NotNull(first.Managers);
        game.Await(game.Player.GetServerTime());
    }

    [Theory]
    [InlineData(false, false)]
    [InlineData(true, false)]
    [InlineData(false, true)]
    public void CatchUpAfterAShortAbsence(bool isLidClosed, bool withoutOpenLine)
    {
        using var cable = new NetworkCable(server.Address.Port);
        using var game =
            new StartedGame(new Uri($"http://127.0.0.1:{cable.Port}"), server.Key, server.PlayerFolder) { ExpectsErrors = withoutOpenLine };
        game.Start();
        game.RunToBoard();
        game.Run(2f);
        GameManager manager = game.Find<GameManager>();
        server.Change(game.Player.GetPlayFabId(), player =>
        {
            player.Balances["ST"] = 60;
            player.Write("energy", HeadlessGame.Today.GetUtcNow().AddSeconds(-LONG_ABSENCE_SECONDS));
        });
        game.Await(game.Player.LoadVirtualCurrencies());
        cable.RefusesSockets = withoutOpenLine;
        cable.Cut();

        Leave(game, LONG_ABSENCE_SECONDS - 2f, isLidClosed);
        game.RunUntil(() => game.Player.GetSteps() == 100);

        // The player doesn't wait until the last attempt to open the connection has failed.
        game.Run(4f);
        Assert.Equal(0, game.Find<Router>().popUps.OpenPopupsAmount);
        Assert.Same(manager, game.Find<GameManager>());
    }

    [Fact]
    public void NotWaitForAConnectionThatTheNetworkRefuses()
    {
        using var cable = new NetworkCable(server.Address.Port) { RefusesSockets = true };
        using var game = new StartedGame(new Uri($"http://127.0.0.1:{cable.Port}"), server.Key, server.PlayerFolder);
        double start = game.Host.Clock.RealTime;
        game.Start();
        game.RunToBoard();
        Assert.InRange(game.Host.Clock.RealTime - start, 0d, 5d);
    }

    [Fact]
    public void EndTheTurnFirstWhenTheDeviceClockIsPutForward()
    {
        using var game = new StartedGame(server);
        game.Start();
        game.RunToBoard();
        game.RunUntil(() => game.Find<PlayButton>().isInteractable);
        game.Click(game.Find<PlayButton>());
        game.RunFrame();

        game.Sleep(3 * 3600f);
        game.RunUntil(() => game.Events.Any(sent => sent["event"] == "step"));
        game.RunUntil(() => !game.IsOnBoard);
        game.RunToBoard();
    }

    [Fact]
    public void SayThatThePlayerGoesOnElsewhereAndBringThemBack()
    {
        using var game = new StartedGame(server);
        game.Start();
        game.RunToBoard();

        var elsewhere = new Nakama.Client("http", server.Address.Host, server.Address.Port, server.Key);
        Nakama.ISocket socket = Nakama.Socket.From(elsewhere);
        Task connection = Task.Run(async () => await socket.ConnectAsync(await LogInElsewhere(game, elsewhere)));
        game.RunUntilTold(() => game.Host.Scenes.FindByName("sessionRevokedPopup") != null);

        // A device that wakes up by itself doesn't take the island back.
        game.Sleep(3 * 3600f);
        game.Run(5f);
        Assert.True(game.IsOnBoard);
        PlayHere(game);
        Assert.True(connection.IsCompletedSuccessfully);
        socket.CloseAsync().Forget("Ending the other game");
    }

    [Fact]
    public void SayNothingElseWhenThePlayerGoesOnElsewhereMeanwhile()
    {
        var network = new FaultyNetwork();
        using var game = new StartedGame(server) { ExpectsErrors = true };
        game.Config.WrapTransport = network.Wrap;
        network.HoldsAnswer = request => request.RequestUri!.Segments[^1] == "GetStaticMetadata"
            ? LogInElsewhere(game, new("http", server.Address.Host, server.Address.Port, server.Key)) : Task.CompletedTask;
        game.Start();
        game.RunAndAnswerUntil(() => game.Host.Scenes.FindByName("sessionRevokedPopup") != null);
        game.Run(5f);
        Assert.Null(game.Host.Scenes.FindByName("startFailedPopup"));

        network.HoldsAnswer = _ => Task.CompletedTask;
        PlayHere(game);
    }

    /// <summary>The other game is over by then, and the network may refuse open connections.</summary>
    [Theory]
    [InlineData(1800f, false)]
    [InlineData(1800f, true)]
    [InlineData(LONG_ABSENCE_SECONDS, false)]
    public void BringTheNewIslandAfterTheDeviceHasSlept(float seconds, bool withoutOpenLine)
    {
        using var cable = new NetworkCable(server.Address.Port) { RefusesSockets = withoutOpenLine };
        using var game =
            new StartedGame(new Uri($"http://127.0.0.1:{cable.Port}"), server.Key, server.PlayerFolder) { ExpectsErrors = true };
        game.Start();
        game.RunToBoard();
        int level = game.Player.GetLevel();

        game.Await(Task.Run(() => LogInElsewhere(game, new("http", server.Address.Host, server.Address.Port, server.Key))));
        server.Change(game.Player.GetPlayFabId(), player => player.Level = level + 1);
        cable.Cut();
        game.Sleep(seconds);
        PlayHere(game);
        Assert.Equal(level + 1, game.Player.GetLevel());
    }

    [Fact]
    public void LeaveTheIslandToTheOtherDeviceThoughTheNetworkComesBackLate()
    {
        using var game = new StartedGame(server) { ExpectsErrors = true };
        game.Start();
        game.RunToBoard();
        game.Await(Task.Run(() => LogInElsewhere(game, new("http", server.Address.Host, server.Address.Port, server.Key))));
        server.Stop();
        for (int nights = 0; nights < 2; nights++)
        {
            GameManager before = game.Find<GameManager>();
            game.Sleep(LONG_ABSENCE_SECONDS);
            game.RunUntil(() => !before.Exists() && game.Sees<ConnectionLostPopup>());
        }

        server.Start();
        game.Run(0.5f);
        game.Click(game.Find<ConnectionLostPopup>().retry);
        PlayHere(game);
    }

    /// <summary>After a month, no other device need have ended it.</summary>
    [Fact]
    public void LogInAgainWhenTheLoginHasExpiredDuringTheAbsence()
    {
        string expired = $".{Convert.ToBase64String("""{"exp":1,"uid":"","usn":""}"""u8)}.";
        using var game = new StartedGame(server);
        game.Config.LoginBeforeAbsence = Nakama.Session.Restore(expired, expired);
        game.Start();
        game.RunToBoard();
        Assert.Null(game.Config.LoginBeforeAbsence);
    }

    [Fact]
    public void LeaveNothingBehindAfterARestart()
    {
        using var process = new ServerProcess(folder: null, "--dev");
        process.Start();
        using var game = new StartedGame(process.Address, process.Key, server.PlayerFolder, TimeProvider.System.GetUtcNow());
        game.Config.Orders = new DeveloperOrders("level=1");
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

        long atEnd = afterSecond * 2;
        for (int seconds = 0; seconds < 60 && atEnd > afterSecond * 1.1; seconds++)
        {
            game.Host.HoldClockFor(RealTime.Pass(1, "The network library releases a closed connection with its next ping"));
            game.RunFrame();
            atEnd = GC.GetTotalMemory(forceFullCollection: true);
        }

        Assert.Empty(old.Where(reference => reference.IsAlive).Select(reference => reference.Target!.GetType().Name + old.IndexOf(reference)));
        Assert.InRange(atEnd, 0, afterSecond * 1.1);
    }

    private static GameManager StartOne(StartedGame game)
    {
        game.Start();
        game.RunUntil(game.Sees<GameManager>);
        return game.Find<GameManager>();
    }

    /// <summary>Plays as the game starts without any options, with a server of its own. Returns the player's id.</summary>
    /// <param name="expectsErrors">Set where the server can't start, which the game may hear in its first moments.</param>
    private string PlayOnOwnServer(Action<StartedGame> play, string? content = null, bool expectsErrors = false)
    {
        using var game = new StartedGame(server) { ExpectsErrors = expectsErrors };
        var own = new OwnServer(server.PlayerFolder, game.Host, contentFolder: content);
        game.Config.StartServer = own.Start;

        // The server is usually there, or has failed, before the game asks for it.
        Task.WhenAny(own.Begin()).GetAwaiter().GetResult();
        game.Start();
        play(game);
        string player = game.Player.GetPlayFabId();
        Task.Run(async () => await own.DisposeAsync()).GetAwaiter().GetResult();
        return player;
    }

    /// <summary>Logs the same player in on another device.</summary>
    private static Task<Nakama.ISession> LogInElsewhere(StartedGame game, Nakama.Client client) => client.AuthenticateDeviceAsync(
        DeviceInfoProvider.GetDeviceIdentifier(game.Host.Preferences), vars: new Dictionary<string, string> { ["device_id"] = "elsewhere" });

    /// <summary>Waits until the player is told that they play elsewhere, and brings them back.</summary>
    private static void PlayHere(StartedGame game)
    {
        game.RunUntilTold(() => game.Host.Scenes.FindByName("sessionRevokedPopup") != null);
        game.Run(0.5f);
        game.Click(game.Host.Scenes.FindByName("sessionRevokedPopup")!.Get<PopUp>()!.actionButton!);
        game.RunUntil(() => !game.IsOnBoard);
        game.RunToBoard();
    }

    /// <summary>With its lid closed a laptop sleeps, while the window stays in the foreground.</summary>
    private static void Leave(StartedGame game, float seconds, bool isLidClosed)
    {
        if (isLidClosed)
            game.Sleep(seconds);
        else
            game.Leave(seconds);
    }

    /// <summary>A separate method, so that no variable on the stack keeps the old scene alive.</summary>
    [MethodImpl(MethodImplOptions.NoInlining)]
    private static void Reload(StartedGame game, List<WeakReference> old)
    {
        GameManager manager = game.Find<GameManager>();
        old.AddRange([new(manager), new(manager.Managers), new(manager.Models), new(game.Find<Router>()), new(game.Find<GamePlayManager>())]);

        // Two requests for a restart lead to one.
        manager.ReloadScene();
        manager.ReloadScene();
        game.RunUntil(() => !game.IsOnBoard);
        game.RunToBoard();

        // Restarts in the middle of a turn.
        game.Click(game.Find<PlayButton>());
        game.Events.Clear();
    }

    public sealed class Broken : IFeature
    {
        public void OnSceneLoaded(Router router) => throw new InvalidOperationException("It doesn't find its place.");
    }
}
