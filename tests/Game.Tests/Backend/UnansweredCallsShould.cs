using System.Text.Json;
using Kestrane.Ombrix;
using Kestrane.Stage;
using Kestrane.Tarnhold;
using Kestrane.Tests.App;
using Kestrane.Tolvik;

namespace Kestrane.Tests.Backend;

[Collection(nameof(Alone))]
public sealed class UnansweredCallsShould : IDisposable
{
    private const string TURN = "/v2/rpc/ProcessTurn";

    private readonly FaultyNetwork network = new();
    private readonly PlayedGame game;
    private readonly string player, folder;
    private readonly long turns;

    public UnansweredCallsShould()
    {
        game = new PlayedGame(network.Wrap);
        player = game.Login.playfabResult.PlayerId;
        folder = Path.Combine(game.Host.App.DataFolder, "unanswered");
        turns = Turns();
    }

    public void Dispose() => game.Dispose();

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void CountOnceWhenTheGameEndedBeforeTheAnswer(bool hasArrived)
    {
        TakeTwoTurnsAndEnd(hasArrived);
        Assert.Equal(hasArrived ? turns + 2 : turns, Turns());

        // Calls are stored for each player, so another player on the device must not send them.
        using Client other = game.NewClient();
        game.Await(other.AnonymousLogin("another device"));
        Assert.Equal(2, Directory.GetFiles(folder).Length);

        using Client next = game.NewClient(network.Wrap);
        LoginResult login = game.Await(next.AnonymousLogin(PlayedGame.DEVICE));
        game.RunUntil(() => Directory.GetFiles(folder).Length == 0);

        Assert.Equal(turns + 2, Turns());
        Assert.Equal(turns + 2, login.playfabResult.Statistics.Single(statistic => statistic.Name == "steps").Value);
        string[] sent = [.. network.Requests.Where(request => request.Path == TURN).Select(request => request.Body)];
        Assert.Contains("turn 1", sent[^2]);
        Assert.Contains("turn 2", sent[^1]);
    }

    [Fact]
    public void BeDroppedOnceTheServerWouldCountThemAgain()
    {
        TakeTwoTurnsAndEnd(hasArrived: true);
        string[] files = Directory.GetFiles(folder);
        var old = Json.Read<UnansweredCall>(File.ReadAllText(files[0]))!;
        File.WriteAllText(files[0], Json.Write(old with { At = old.At - TimeSpan.FromDays(1) }));
        File.WriteAllText(files[1], JsonSerializer.Serialize(old)[..20]);
        string[] own = [Path.Combine(folder, "letter.json"), Path.Combine(folder, "notes.txt")];
        Array.ForEach(own, file => File.WriteAllText(file, "the player's own"));
        network.Requests.Clear();

        // The game ends before it has told the player.
        using (Client next = game.NewClient(network.Wrap))
            game.Await(next.AnonymousLogin(PlayedGame.DEVICE));

        using Client later = game.NewClient(network.Wrap);
        game.Await(later.AnonymousLogin(PlayedGame.DEVICE));
        Assert.True(later.HasUnknownEnds);
        later.ForgetUnknownEnds();
        game.RunUntil(() => own.SequenceEqual(Directory.GetFiles(folder).Order()));
        Assert.DoesNotContain(network.Requests, request => request.Path == TURN);
    }

    [Fact]
    public void LetThePlayerInWhenTheServerFailsOnOne()
    {
        TakeTwoTurnsAndEnd(hasArrived: false);
        network.Answer = request => request.RequestUri!.AbsolutePath == TURN
            ? FaultyNetwork.Reply(System.Net.HttpStatusCode.NotImplemented, """{"code":13,"message":"Internal server error"}""") : null;

        using (Client next = game.NewClient(network.Wrap))
            game.Await(next.AnonymousLogin(PlayedGame.DEVICE), 60f);

        // A call that the server failed to handle is sent again after its next start.
        network.Answer = _ => null;
        using Client later = game.NewClient(network.Wrap);
        game.Await(later.AnonymousLogin(PlayedGame.DEVICE));
        Assert.Equal(turns + 2, Turns());
    }

    /// <summary>It may always fail over that call, and each start would wait for all attempts.</summary>
    [Fact]
    public void BeTriedOnlyOnceWhenTheServerHasFailedAtAnEarlierStart()
    {
        LeaveTurnOpen();
        int[] attempts = [.. Enumerable.Range(0, 3).Select(_ =>
        {
            network.Requests.Clear();
            using Client next = game.NewClient(network.Wrap);
            game.Await(next.AnonymousLogin(PlayedGame.DEVICE), 60f);
            return network.Requests.Count(request => request.Path == TURN);
        })];
        Assert.InRange(attempts[0], 2, 10);
        Assert.Equal([1, 1], attempts[1..]);
    }

    /// <summary>Otherwise, a file without a time would have the call repeated after the server has forgotten it.</summary>
    [Fact]
    public void SayWhenTheyWereSentThoughTheDiskRefusesASecondFile()
    {
        LeaveTurnOpen();
        string file = Assert.Single(Directory.GetFiles(folder));
        Assert.Null(Json.Read<UnansweredCall>(File.ReadAllText(file))!.At);
        Directory.CreateDirectory(file + ".new");

        network.Mend();
        network.Hangs = request => request.RequestUri!.AbsolutePath == TURN;
        network.Requests.Clear();
        game.MeetsSilence = true;
        using Client next = game.NewClient(network.Wrap);
        next.AnonymousLogin(PlayedGame.DEVICE).Forget("Logging in");
        game.RunUntil(() => network.Requests.Any(request => request.Path == TURN));
        Assert.NotNull(Json.Read<UnansweredCall>(File.ReadAllText(file))!.At);
    }

    [Fact]
    public void BeOnTheirWayNoMoreWhenAnotherLoginHasRepeatedThem()
    {
        game.Server.Change(player, session => session.Balances["GM"] = 1000);
        network.FailOver("PurchaseWithVC", isCarriedOut: false, canSay: true);
        Assert.Throws<TolvikException>(() => game.Await(game.Client.PurchaseWithVC("steps_50", player, default, 0), 60f));
        Assert.True(game.Client.IsOnItsWay("steps_50"));

        network.Mend();
        game.Await(game.Client.AnonymousLogin(PlayedGame.DEVICE));
        Assert.False(game.Client.IsOnItsWay("steps_50"));
    }

    [Fact]
    public void LetThePlayerInWhenAFileCantBeRead()
    {
        TakeTwoTurnsAndEnd(hasArrived: false);
        using (new FileStream(Directory.GetFiles(folder).Order().First(), FileMode.Open, FileAccess.ReadWrite, FileShare.None))
        using (Client next = game.NewClient(network.Wrap))
            game.Await(next.AnonymousLogin(PlayedGame.DEVICE));

        Assert.Equal(turns + 1, Turns());
    }

    /// <summary>An answered call is deleted by its key, which doesn't lead to a copied file, nor to one that is protected.</summary>
    [Fact]
    public void LetThePlayerInWhenAFileCantBeDeleted()
    {
        TakeTwoTurnsAndEnd(hasArrived: false);
        string copy = Path.Combine(folder, $"{Guid.NewGuid()}.json");
        File.Copy(Directory.GetFiles(folder)[0], copy);
        using Client next = game.NewClient(network.Wrap);
        game.Await(next.AnonymousLogin(PlayedGame.DEVICE));

        Assert.True(File.Exists(copy));
        Assert.Equal(turns + 2, Turns());
    }

    [Fact]
    public void GiveWayToANewerChoice()
    {
        network.Answer = request =>
            request.RequestUri!.AbsolutePath == "/generate_204" ? null : FaultyNetwork.Reply(System.Net.HttpStatusCode.InternalServerError);
        Assert.Throws<TolvikException>(() => game.Await(game.Client.UpdatePlayerSettings(true), 60f));
        Assert.Single(Directory.GetFiles(folder));
        network.Answer = _ => null;
        game.Await(game.Client.UpdatePlayerSettings(false));
        game.RunUntil(() => Directory.GetFiles(folder).Length == 0);
    }

    /// <summary>The server has withdrawn a call, and the game hasn't heard of it. Then the player tries again, or starts the game again.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void BeMadeAnewAfterTheyWereWithdrawn(bool isByNextStart)
    {
        network.FailOver("UpdateProfile", isCarriedOut: false, canSay: true);
        network.LosesAnswer = request => request.RequestUri!.AbsolutePath == "/v2/rpc/SettleCall";
        Assert.Equal(TolvikErrorCode.Unanswered, Assert.Throws<TolvikException>(() => game.Await(Rename(), 60f)).error);

        network.Mend();
        using Client next = game.NewClient(network.Wrap);
        if (!isByNextStart)
            game.Await(Rename());
        Assert.Equal("Zoe", game.Await(next.AnonymousLogin(PlayedGame.DEVICE)).account.User.DisplayName);
        game.RunUntil(() => Directory.GetFiles(folder).Length == 0);

        Task Rename() => game.Client.UpdateAvatarAndNickname("Avatar/summer", "Zoe", isFree: true);
    }

    /// <summary>The player has heard that it failed, but another program has kept its file from being deleted.</summary>
    [Fact]
    public void NotBeMadeAnewByTheNextStart()
    {
        network.FailOver("UpdateProfile", isCarriedOut: false, canSay: true);
        network.WaitsFor = request => request.RequestUri!.Segments[^1] == "SettleCall"
            ? Task.Run(() => File.Copy(Directory.GetFiles(folder).Single(), Path.Combine(folder, $"{Guid.NewGuid()}.json"))) : Task.CompletedTask;
        Assert.Throws<TolvikException>(() => game.Await(game.Client.UpdateAvatarAndNickname("Avatar/summer", "Zoe", isFree: true), 60f));

        network.Mend();
        network.Requests.Clear();
        using Client next = game.NewClient(network.Wrap);
        game.Await(next.AnonymousLogin(PlayedGame.DEVICE));
        Assert.Single(network.Requests, request => request.Path == "/v2/rpc/UpdateProfile");
    }

    [Fact]
    public void BeSentAtTheNextStartOfTheWholeGame()
    {
        using var server = new StartedServer(HeadlessGame.Today);
        string id;
        using (var first = new StartedGame(server) { ExpectsErrors = true })
        {
            first.Config.WrapTransport = network.Wrap;
            first.Start();
            first.RunToBoard();
            first.RunUntil(() => first.Find<PlayButton>().isInteractable);
            id = first.Player.GetPlayFabId();

            network.Answer = _ => throw new HttpRequestException("The line was cut");
            first.Press(first.Find<PlayButton>());
            first.Run(0.1f);
            first.Release();
            first.RunUntil(() => first.Sees<ConnectionLostPopup>(), 60f);
            Assert.Contains("even if you close the game", first.Find<ConnectionLostPopup>().text.Text);
        }

        Assert.Equal(0, server.Look(id, session => session.Statistics["steps"]));
        using var second = new StartedGame(server);
        second.Start();
        second.RunToBoard();
        Assert.Equal(1, server.Look(id, session => session.Statistics["steps"]));
        Assert.Equal(server.Look(id, session => session.Balances["ST"]), second.Player.GetSteps());
    }

    /// <summary>A call that only reads is dropped with the game: its answer would have no recipient.</summary>
    [Fact]
    public void NotBeStoredWhenTheyOnlyRead()
    {
        network.Hangs = _ => true;
        game.MeetsSilence = true;
        game.Client.GetSelfExclusionCredentials(new("Google", 10202)).Forget("Asking for a pass");
        game.RunUntil(() => network.Requests.Any(request => request.Path == "/v2/rpc/getcredentials"));
        Assert.False(Directory.Exists(folder) && Directory.GetFiles(folder).Length > 0);
    }

    [Fact]
    public void BeStoredForTheStartOfADuelAndNotForAQueryOfIt()
    {
        network.Hangs = _ => true;
        game.MeetsSilence = true;
        game.Client.DuelRpc.GetDuelState().Forget("Looking at the duel");
        game.Client.DuelRpc.StartDuel(null).Forget("Starting a duel");
        game.RunUntil(() => network.Requests.Any(request => request.Path == "/v2/rpc/StartDuel"));

        Assert.Contains(network.Requests, request => request.Path == "/v2/rpc/GetDuelState");
        string kept = File.ReadAllText(Assert.Single(Directory.GetFiles(folder)));
        Assert.Contains("StartDuel", kept);
    }

    /// <summary>The next start may be in another run of the event, and the player would find a duel whose time runs.</summary>
    [Fact]
    public void StartNoDuelLater()
    {
        network.FailOver("StartDuel", isCarriedOut: false, canSay: true);
        var failure = Assert.Throws<TolvikException>(() => game.Await(game.Client.DuelRpc.StartDuel(null), 60f));
        Assert.Equal(TolvikErrorCode.Withdrawn, failure.error);
        game.RunUntil(() => Directory.GetFiles(folder).Length == 0);
    }

    /// <summary>They are forgotten when the server fails over them, but not when the player closes the game without a connection.</summary>
    [Fact]
    public void BeKeptWhenTheGameEndsWithoutAConnectionThoughTheyOnlyCount()
    {
        network.Answer = _ => throw new HttpRequestException("The line was cut");
        bool isWaiting = false;
        game.Client.OnNetwrokConnectionUnreachable += () => isWaiting = true;
        game.Client.CompleteLiveopsTutorial("Dice").Forget("Telling of a tutorial");
        game.RunUntil(() => isWaiting, 60f);
        game.Client.Dispose();
        game.Run(1f);

        network.Answer = _ => null;
        network.Requests.Clear();
        using Client next = game.NewClient(network.Wrap);
        game.Await(next.AnonymousLogin(PlayedGame.DEVICE));
        Assert.Contains(network.Requests, request => request.Path.EndsWith("CompleteLiveopsTutorial", StringComparison.Ordinal));
    }

    /// <summary>Ten calls run at a time. The others wait, and must not be lost if the game ends first.</summary>
    [Fact]
    public void BeStoredWhileTheyWaitForOthers()
    {
        const int CALLS = 12;
        network.Hangs = _ => true;
        game.MeetsSilence = true;
        for (int turn = 1; turn <= CALLS; turn++)
            game.Client.CallForText("ProcessTurn", new { transaction_id = $"turn {turn}", bet = 1 }).Forget("Taking a turn");

        game.Run(1f);
        Assert.Equal(CALLS, Directory.GetFiles(folder).Length);
    }

    [Fact]
    public void CountWhenTheLoginHadEndedBefore()
    {
        network.Answer = _ => FaultyNetwork.Reply(System.Net.HttpStatusCode.Unauthorized, """{"code":16,"message":"Missing or invalid token"}""");
        Assert.Throws<TolvikException>(() => game.Await(game.Client.GetServerTime()));
        Assert.Throws<TolvikException>(() => game.Await(game.Client.CallForText("ProcessTurn", new { transaction_id = "turn", bet = 1 })));

        network.Answer = _ => null;
        using Client next = game.NewClient();
        game.Await(next.AnonymousLogin(PlayedGame.DEVICE));
        Assert.Equal(turns + 1, Turns());
    }

    /// <summary>The player has gone on on another device, and may have bought it there.</summary>
    [Fact]
    public void BuyNothingWhenTheLoginHadEndedBefore()
    {
        network.Answer = _ => FaultyNetwork.Reply(System.Net.HttpStatusCode.Unauthorized, """{"code":16,"message":"Missing or invalid token"}""");
        for (int i = 0; i < 2; i++)
            Assert.Throws<TolvikException>(() => game.Await(game.Client.PurchaseWithVC("steps_50", player, default, 0)));

        network.Answer = _ => null;
        network.Requests.Clear();
        using Client next = game.NewClient(network.Wrap);
        game.Await(next.AnonymousLogin(PlayedGame.DEVICE));
        Assert.DoesNotContain(network.Requests, request => request.Path == "/v2/rpc/PurchaseWithVC");
    }

    /// <summary>There, energy is counted for days. The server counts the time itself.</summary>
    [Fact]
    public void NotPileUpOnADeviceThatWasLeft()
    {
        network.Answer = _ => FaultyNetwork.Reply(System.Net.HttpStatusCode.Unauthorized, """{"code":16,"message":"Missing or invalid token"}""");
        for (int i = 0; i < 2; i++)
            Assert.Throws<TolvikException>(() => game.Await(game.Client.GrantRegeneratedEneregy(1, player, "")));
        game.RunUntil(() => Directory.GetFiles(folder).Length == 0);
    }

    /// <summary>Calls are repeated in the order of their ids, and several can be made within a millisecond.</summary>
    [Fact]
    public void BeNumberedInTheirOrder()
    {
        string[] ids = [.. Enumerable.Range(0, 5000).Select(_ => IdempotencyHandler.NewId())];
        Assert.Equal(ids.Order(StringComparer.Ordinal), ids);
        Assert.All(ids, id => Assert.Equal(7, Guid.Parse(id).Version));
    }

    /// <summary>The server fails over a turn, and says that it hasn't counted it.</summary>
    private void LeaveTurnOpen()
    {
        network.FailOver("ProcessTurn", isCarriedOut: false, canSay: true);
        Assert.Throws<TolvikException>(() => game.Await(game.Client.CallForText("ProcessTurn", new { transaction_id = "turn", bet = 1 }), 60f));
    }

    private void TakeTwoTurnsAndEnd(bool hasArrived)
    {
        network.LosesAnswer = _ => true;
        network.Answer = request =>
            hasArrived && request.RequestUri!.AbsolutePath == TURN ? null : throw new HttpRequestException("The line was cut");

        int waiting = 0;
        game.Client.OnNetwrokConnectionUnreachable += () => waiting++;
        for (int turn = 1; turn <= 2; turn++)
        {
            game.Client.CallForText("ProcessTurn", new { transaction_id = $"turn {turn}", bet = 1 }).Forget("Taking a turn");
            game.RunUntil(() => waiting == turn, 60f);
        }

        game.Client.Dispose();
        network.LosesAnswer = _ => false;
        network.Answer = _ => null;
    }

    private long Turns() => game.Server.Look(player, session => session.Statistics["steps"]);
}
