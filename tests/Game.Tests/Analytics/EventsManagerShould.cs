using System.Net;
using Kestrane.Platform;
using Kestrane.Stage;
using Kestrane.Tarnhold;
using Kestrane.Tests.Backend;
using Kestrane.Tolvik;

namespace Kestrane.Tests.Analytics;

public sealed class EventsManagerShould : IDisposable
{
    private readonly FaultyNetwork network = new();
    private readonly PlayedGame game;
    private readonly Player player;

    public EventsManagerShould()
    {
        game = new PlayedGame(network.Wrap);
        player = new Player(game.Client, new TitleData(), new FacebookSignIn(new NoSocialLogin(), game.Host), new NoProtectedStore(),
            null, game.Host);
        EventsManager.Instance.Initialize(game.Client, player, game.Host);

        // The previous test may have left events in the queue.
        game.Await(EventsManager.Instance.SendBatchedEventsNow());
        network.Requests.Clear();
    }

    private string PlayerId => game.Login.playfabResult.PlayerId;

    public void Dispose()
    {
        EventsManager.Instance.Dispose();
        game.Dispose();
    }

    [Fact]
    public void KeepEventsUntilThePlayerIsKnown()
    {
        Send("first");
        game.Run(11f);
        Assert.Empty(Uploads());

        game.Await(player.AnonymousLogin(PlayedGame.DEVICE));
        EventsManager.Instance.SendEvent(new Dictionary<string, string> { ["table"] = "steps", ["event"] = "second", ["platform"] = "own" });
        game.Run(21f);

        Dictionary<string, string>[] sent = [.. Uploads().SelectMany(upload => upload)];
        Dictionary<string, string> first = sent.Single(one => one["event"] == "first"), second = sent.Single(one => one["event"] == "second");
        Assert.Equal(PlayerId, first["user_id"]);
        Assert.Equal(("own", "0"), (second["platform"], second["is_lite_mode"]));
        Assert.Equal(sent.Length, sent.Select(one => one["event_unique_id"]).Distinct().Count());
        Assert.All(Uploads(), upload =>
            Assert.Equal(Enumerable.Range(1, upload.Count).Select(id => id.ToString()), upload.Select(one => one["event_id"])));
    }

    /// <summary>The game starts again, and its server takes long to answer.</summary>
    [Fact]
    public void KeepWhatTheLastGameHasLeftUntilTheLogin()
    {
        game.Await(player.AnonymousLogin(PlayedGame.DEVICE));
        game.Await(EventsManager.Instance.SendBatchedEventsNow());
        Send("left");

        using Client next = game.NewClient(network.Wrap);
        EventsManager.Instance.Initialize(next, player, game.Host);
        game.Run(31f);
        game.Await(next.AnonymousLogin(PlayedGame.DEVICE));
        game.Run(11f);

        Assert.Contains(Uploads().SelectMany(upload => upload), sent => sent["event"] == "left");
    }

    [Fact]
    public void SendFiftyAtOnce()
    {
        game.Await(player.AnonymousLogin(PlayedGame.DEVICE));
        game.Await(EventsManager.Instance.SendBatchedEventsNow());
        network.Requests.Clear();

        for (int i = 0; i < 51; i++)
            Send("step");

        game.Run(1f);
        Assert.Equal(50, Assert.Single(Uploads()).Count);
    }

    [Fact]
    public void GiveABatchUpAfterThreeAttempts()
    {
        game.Await(player.AnonymousLogin(PlayedGame.DEVICE));
        game.Run(11f);
        game.ExpectsErrors = true;
        network.Answer = request => IsUpload(request.RequestUri!.AbsolutePath) ? FaultyNetwork.Reply(HttpStatusCode.BadRequest) : null;
        network.Requests.Clear();

        Send("lost");
        game.Await(EventsManager.Instance.SendBatchedEventsNow());

        Assert.Equal(3, Uploads().Count);
        Assert.Single(game.Errors);
    }

    /// <summary>Reports may contain these fields only, whatever else the game knows about the player.</summary>
    [Fact]
    public void ReportNoOtherFieldsThanTheAgreedOnes()
    {
        string[] agreed =
        [
            "android_id", "app_version", "apple_ind", "attack_count", "catalog_version", "client_time", "date_created", "device", "device_dpi",
            "device_id", "device_os", "event", "event_id", "event_unique_id", "fb_ind", "friends_joined", "ftue_ind", "gaid",
            "is_attack_steal_notifications_on", "is_general_notifications_on", "is_scripted", "island", "joker_count", "platform",
            "session_count", "session_elapsed_time", "steal_count", "step_count", "table", "user_id"
        ];
        game.Await(player.AnonymousLogin(PlayedGame.DEVICE));
        network.Requests.Clear();

        // The event leaves out the connection type by setting it to null.
        EventsManager.Instance.SendEvent(new Dictionary<string, string> { ["table"] = "login", ["event"] = "login", ["connection_type"] = null! });
        game.Await(EventsManager.Instance.SendBatchedEventsNow());

        Dictionary<string, string> sent = Uploads().SelectMany(upload => upload).Single(one => one["event"] == "login");
        Assert.Equal(agreed, sent.Keys.Except(player.virtualCurrency.Keys).Order(StringComparer.Ordinal));
    }

    /// <summary>After a long outage the queue is limited, and is sent in batches.</summary>
    [Fact]
    public void KeepOnlyTheFirstEventsWhileNoServerTakesThem()
    {
        for (int i = 0; i < 1000; i++)
            Send($"failure {i}");
        game.Await(player.AnonymousLogin(PlayedGame.DEVICE));
        game.Run(21f);

        Assert.All(Uploads(), upload => Assert.InRange(upload.Count, 1, 50));
        int kept = Uploads().SelectMany(upload => upload).Count(one => one["event"].StartsWith("failure", StringComparison.Ordinal));
        Assert.InRange(kept, 100, 200);
    }

    /// <summary>Logging out waits for this upload, so a hanging server must not delay it for long.</summary>
    [Fact]
    public void NotWaitLongForAServerThatHangs()
    {
        game.Await(player.AnonymousLogin(PlayedGame.DEVICE));
        network.Requests.Clear();
        network.Hangs = request => IsUpload(request.RequestUri!.AbsolutePath) && Uploads().Count == 1;
        game.MeetsSilence = true;
        DateTimeOffset start = game.Host.Clock.Provider.GetUtcNow();

        Send("late");
        game.Await(EventsManager.Instance.SendBatchedEventsNow());

        Assert.Equal(2, Uploads().Count);
        Assert.InRange((game.Host.Clock.Provider.GetUtcNow() - start).TotalSeconds, 3d, 10d);
    }

    [Fact]
    public void LeaveOutThePlayersIdWhenAskedTo()
    {
        game.Await(player.AnonymousLogin(PlayedGame.DEVICE));
        game.Await(EventsManager.Instance.SendEventWithoutPiiNow(new Dictionary<string, string> { ["table"] = "age", ["event"] = "blocked" }));

        string body = network.Requests.Single(request => request.Path == "/api/event/anonymous").Body;
        Assert.Contains("\"blocked\"", body);
        Assert.DoesNotContain(PlayerId, body);
        Assert.DoesNotContain(DeviceInfoProvider.GetDeviceIdentifier(game.Host.Preferences), body);
    }

    private static void Send(string name) =>
        EventsManager.Instance.SendEvent(new Dictionary<string, string> { ["table"] = "quality", ["event"] = name });

    private List<List<Dictionary<string, string>>> Uploads() =>
    [
        .. from request in network.Requests
           where IsUpload(request.Path)
           let events = Json.Read<Upload>(request.Body)!.properties["events"]
           select Json.Read<List<Dictionary<string, string>>>(events)
    ];

    private static bool IsUpload(string path) => path == "/v2/event";

    private sealed class Upload
    {
        public Dictionary<string, string> properties = [];
    }
}
