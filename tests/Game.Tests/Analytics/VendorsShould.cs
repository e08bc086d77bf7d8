using Kestrane.Ombrix;
using Kestrane.Platform;
using Kestrane.Stage;
using Kestrane.Tarnhold;
using Kestrane.Tolvik;

namespace Kestrane.Tests.Analytics;

/// <summary>Runs the game on a device with vendor services, which a desktop doesn't have.</summary>
public sealed class VendorsShould : IDisposable
{
    private readonly Vendor vendor = new();
    private StartedServer? server;
    private StartedGame game = null!;

    public void Dispose()
    {
        game.Dispose();
        server!.Dispose();
    }

    [Fact]
    public void HearHowAPlayerStartsAndLogsIn()
    {
        // The settings enable only one of the two attribution services. The other one would fail if it were called.
        Start(vendor.AsPlatform() with { AppsFlyer = new Vendor { IsBroken = true } });

        string[] steps = [.. vendor.Heard("attribution")];
        // Attribution starts before the login, because a player who followed a friend's link is greeted by that friend there.
        Assert.Equal(["App Launch", "initialize", "track"], steps.Take(3));
        Assert.Contains("OnCheckForApple", steps);
        Assert.Contains("user " + game.Player.GetPlayFabId(), steps);
        Assert.Contains("Scene Loading Completed", steps);

        // With only one way to log in the game doesn't ask, but reports the same events.
        Assert.Equal("guest ", Assert.Single(game.Events, sent => sent["event"] == "render_login")["message"]);
    }

    [Fact]
    public void SendNoNotificationsToSelfExcludedPlayers()
    {
        Start(vendor.AsPlatform());
        string id = game.Player.GetPlayFabId();
        foreach ((DateTimeOffset until, string told) in new[] { (DateTimeOffset.MaxValue, "subscribed False"), (default, "subscribed True") })
        {
            Assert.DoesNotContain(told, vendor.Heard("push"));
            server!.Change(id, player => player.Write("break_until", until));
            game.Find<GameManager>().ReloadScene();
            game.RunUntil(() => vendor.Heard("push").Contains(told));
        }
    }

    [Fact]
    public void HearWhereInTheGameThePlayerIs()
    {
        Start(vendor.AsPlatform());
        game.Host.Assets.AddClasses(typeof(VendorsShould).Assembly);
        Go("Minigame-Fair");
        Go("Game");
        Assert.Equal(["start", "MAIN", "Minigame-Fair", "MAIN"], vendor.Heard("fraud"));

        void Go(string scene)
        {
            game.Find<Router>().transitions.TranslateToScene(new Place(scene)).Forget("Changing the scene");
            game.Run(3f);
        }
    }

    [Fact]
    public void HearOfANewPlayerAndTheTutorial()
    {
        Prepare(vendor.AsPlatform(), hasTutorial: true);
        game.RunAndAnswerUntil(() => vendor.Heard("attribution").Contains("In Tutorial") && vendor.Heard("counted").Any());
        game.Run(0.1f);
        Assert.Contains("User_Created", vendor.Heard("counted"));
        Assert.Equal(["check", "analytics True", "crashes True"], vendor.Heard("counted").Take(3));

        // Events from before the start are sent afterwards, in order.
        Assert.Empty(vendor.Heard("ads"));
        vendor.Begin();
        game.Run(0.1f);
        Assert.Equal(["app_open", "level_start level=1", "sign_up"], vendor.Heard("ads").Take(3));
    }

    [Fact]
    public void HearWhetherNotificationsAreAllowedOnceThePlayerHasAnswered()
    {
        Start(vendor.AsPlatform());
        Assert.Contains("ask", vendor.Heard("push"));
        Assert.Contains("user " + game.Player.GetPlayFabId(), vendor.Heard("push"));
        Assert.DoesNotContain(game.Events, IsAnswer);

        vendor.IsAllowed = true;
        game.Leave(1f);
        game.Run(0.1f);
        Assert.Equal("1", game.Events.Single(IsAnswer)["response"]);

        static bool IsAnswer(IReadOnlyDictionary<string, string> sent) => sent["event"] == "push_notification_authorization";
    }

    [Theory]
    [InlineData("", false)]
    [InlineData("True", true)]
    public void AskNewPlayersForNotificationsAtOnceIfTheServerSaysSo(string setting, bool isWanted)
    {
        Prepare(vendor.AsPlatform(), hasTutorial: true, titleData: new() { ["push_popup_device_notification_before_tutorial"] = setting });
        game.RunAndAnswerUntil(() => vendor.Heard("attribution").Contains("In Tutorial"));
        game.Run(1f);
        Assert.Equal(isWanted, vendor.Heard("push").Contains("ask"));
    }

    [Fact]
    public void NotStopTheGameWhenTheyFail()
    {
        Start(new Vendor { IsBroken = true }.AsPlatform(), expectsErrors: true);
        Assert.True(game.IsOnBoard);
    }

    [Fact]
    public void PassOnOnlyLinksWithADestination()
    {
        Start(vendor.AsPlatform());
        List<string> links = [];
        game.Find<GameManager>().Managers!.Features.Get<AttributionManager>().OnDeepLinkResolved +=
            (destination, token) => links.Add(destination + token);

        vendor.Follow("", "lost");
        vendor.Follow("collect", "1");
        Assert.Equal(["collect1"], links);
    }

    private void Start(PlatformServices platform, bool expectsErrors = false)
    {
        Prepare(platform, hasTutorial: false, expectsErrors);
        game.RunToBoard();
        game.Run(1f);
    }

    /// <summary>Starts a server whose settings enable one of the two attribution services.</summary>
    private void Prepare(PlatformServices platform, bool hasTutorial, bool expectsErrors = false, Dictionary<string, string>? titleData = null)
    {
        server = new StartedServer(
            HeadlessGame.Today, (_, text) => text.Replace("\"singular_enabled\": false", "\"singular_enabled\": true", StringComparison.Ordinal),
            new()
            {
                ["new-player"] = $$"""{ "tutorial": {{(hasTutorial ? "true" : "false")}} }""",
                ["title-data"] = $$"""{ "text": {{Json.Write(titleData ?? [])}} }""",
            });
        game = new StartedGame(server) { ExpectsErrors = expectsErrors };
        game.Config.Platform = platform;
        game.Start();
    }

    private sealed record Place(string SceneId) : ISceneManager
    {
        public Task OnSceneEnter() => Task.CompletedTask;
    }
}
