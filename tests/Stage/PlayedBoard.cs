using Kestrane.Ombrix;
using Kestrane.Platform;
using Kestrane.Server;
using Kestrane.Tarnhold;
using Kestrane.Tolvik;
using CultureInfo = System.Globalization.CultureInfo;

namespace Kestrane.Stage;

/// <summary>The whole game on its main board, with its own server, which uses the game's clock.</summary>
public class PlayedBoard : StartedGame
{
    /// <summary>The distance from a pillar's middle to the start of its bridge.</summary>
    private const float LEAD = 0.75f;

    private const string NO_RAIDS = """{ "pillars": { "Attack": 0, "Steal": 0 } }""";
    private const string NO_CARDS = """{ "onPillars": 0, "jokers": 0 }""";

    /// <summary>The time until a new popup takes presses.</summary>
    private const float SECONDS_TO_LOOK = 0.5f;

    /// <summary>Preferences that mark the introductions of a new level as seen.</summary>
    private static readonly string[] seenPopups = ["HasSeenBetPopup", "HasSeenAutoPlayPopup"];

    /// <param name="prepare">Changes the player's record before the game reads it.</param>
    /// <param name="remember">Sets preferences from earlier sessions on this device.</param>
    /// <param name="steps">The player's energy at the start.</param>
    /// <param name="wrapTransport">Adds network faults between the game and the server.</param>
    /// <param name="addFeatures">Additional features and predicates.</param>
    /// <param name="changeContent">See <see cref="StartedServer"/>. The game may log errors about the result.</param>
    /// <param name="expectsErrors">Whether errors may be logged from the start on.</param>
    /// <param name="at">
    /// The date and time of the start, such as "2026-01-10T11:30:00Z"; <see cref="HeadlessGame.Today"/> if null, with all its events
    /// already introduced.
    /// </param>
    /// <param name="hasCable">See <see cref="Cable"/>.</param>
    /// <param name="content">
    /// Files that are merged over the server's own, by name: <c>["outcomes"] = """{ "first": ["gems"] }"""</c>. The game must not
    /// log errors about them. Unless "raids" is among them, no pillar has a raid by itself, which the test would have to play. The same
    /// goes for "cards", and for "duels", the first of which would start by itself. Without "title-data", no popups announce what a
    /// new level unlocks, and players of all levels bet as on the first ones.
    /// </param>
    /// <param name="facebook">Facebook's services; none if null.</param>
    /// <param name="ads">The vendor of adverts; if null, neighbours write postcards instead.</param>
    /// <param name="events">The only events that the calendar starts on the day of <paramref name="at"/>, because others would open popups.
    /// All if null.</param>
    public PlayedBoard(
        Action<PlayerSession>? prepare = null, Action<Preferences>? remember = null, int steps = 100,
        Func<HttpMessageHandler, HttpMessageHandler>? wrapTransport = null, Func<string, string, string>? changeContent = null,
        bool expectsErrors = false, IReadOnlyList<Type>? addFeatures = null, string? at = null, Dictionary<string, string>? content = null,
        bool hasCable = false, string[]? events = null, ISocialLogin? facebook = null, IAdsKit? ads = null)
        : this(
            at == null ? HeadlessGame.Today.GetUtcNow() : DateTimeOffset.Parse(at, CultureInfo.InvariantCulture), changeContent,
            new(events == null ? content ?? [] : new(content ?? []) { ["calendar"] = TestContent.CalendarOf(events) })
            {
                ["raids"] = content?.GetValueOrDefault("raids") ?? NO_RAIDS,
                ["outcomes"] = content?.GetValueOrDefault("outcomes")
                    ?? (content?.ContainsKey("raids") == true ? "{}" : TestContent.FirstPillarsWithoutRaids()),
                ["cards"] = content?.GetValueOrDefault("cards") ?? NO_CARDS,
                ["title-data"] = content?.GetValueOrDefault("title-data") ?? TestContent.SettingsOfAnyLevel()
            })
    {
        foreach (string key in seenPopups)
            Host.Preferences.SetInt(key, 1);

        remember?.Invoke(Host.Preferences);
        Config.WrapTransport = wrapTransport;
        if (facebook != null)
            Config.Platform = Config.Platform with { SocialLogin = facebook };
        Config.MoreFeatures.AddRange(addFeatures ?? []);
        Config.MoreFeatures.Add(typeof(KnownAlbum));
        if (content?.ContainsKey("duels") != true)
            Config.MoreFeatures.Add(typeof(KnownDuels));
        if (at == null)
            Config.MoreFeatures.Add(typeof(KnownEvents));
        if (ads != null)
            Config.Platform = Config.Platform with { Ads = ads };
        ExpectsErrors = expectsErrors || changeContent != null;
        PreparePlayer(player =>
        {
            Server.Get<Calendar>().GrantDailyReward(player);
            player.Balances["ST"] = Math.Max(player.Balances["ST"], steps);
            Server.Get<Energy>().Spend(player, (int)player.Balances["ST"] - steps);
            prepare?.Invoke(player);
        });

        if (hasCable)
        {
            Cable = new NetworkCable(Server.Address.Port);
            Config.serverEntries = [new(Config.host, Server.Address.Host, Server.Key, Cable.Port, ssl: false)];
        }

        Start();
        ComeToBoard();
    }

    private PlayedBoard(DateTimeOffset start, Func<string, string, string>? changeContent, Dictionary<string, string>? content)
        : this(new LentTime(start), start, changeContent, content)
    {
    }

    private PlayedBoard(
        LentTime time, DateTimeOffset start, Func<string, string, string>? changeContent, Dictionary<string, string>? content)
        : this(new StartedServer(time, changeContent, content), start) => time.Source = Host.Clock.Provider;

    private PlayedBoard(StartedServer server, DateTimeOffset start) : base(server, start) => Server = server;

    public StartedServer Server { get; }

    /// <summary>The proxy between the game and the server; null unless the test asked for one.</summary>
    public NetworkCable? Cable { get; }
    public GamePlayManager Board { get; private set; } = null!;
    public Router Router { get; private set; } = null!;

    /// <summary>The balances on the server, by currency code.</summary>
    public Dictionary<string, long> ServerBank => Server.Look(Player.GetPlayFabId(), player => player.Balances.All());

    internal Managers Managers => Manager.Managers!;
    internal Models Models => Manager.Models;

    /// <summary>Lets the player return at a later time, to a game that has restarted.</summary>
    public void ComeBackAt(string date)
    {
        DateTimeOffset next = DateTimeOffset.Parse(date, CultureInfo.InvariantCulture);
        Sleep((float)(next - Host.Clock.Provider.GetUtcNow()).TotalSeconds);
        RunUntil(() => !IsOnBoard);
        ComeToBoard();
    }

    /// <summary>Presses a button with a price in gems, and confirms.</summary>
    public void Pay(Button button)
    {
        Click(button);
        RunUntil(() => Router.popUps.FindShown<ConfirmationItemPopUp>() != null);
        Run(0.5f);
        Click(Router.popUps.FindShown<ConfirmationItemPopUp>()!.finalFinishButton);
    }

    /// <summary>Builds a bridge that misses the pillar's middle by <paramref name="excess"/>, and waits for the turn's end.</summary>
    public void Build(float excess = 0f)
    {
        StartBuilding(excess);
        RunToEndOfTurn();
    }

    /// <summary>Holds the build button until the bridge has the right length.</summary>
    public void StartBuilding(float excess = 0f)
    {
        Vector3 target = Host.Scenes.FindAll<PillarScript>().Select(pillar => pillar.Transform.Position).MaxBy(place => place.X + place.Z);
        float length = Vector3.Distance(Board.playerController.Transform.Position, target) - LEAD + excess;
        Press(Router.buildButton);

        // A press that comes shortly before the turn can begin counts as soon as it can.
        RoadObjectScript? growing = null;
        RunUntil(() => (growing = Host.Scenes.FindAll<RoadObjectScript>().SingleOrDefault(road => road.Length > 0f)) != null);
        RunUntil(() => growing!.Length >= length);
        Release();
    }

    /// <summary>Earns auto-play with perfect bridges, and switches it on.</summary>
    public void StartAutoPlay()
    {
        for (int i = 0; i < 10; i++)
            Board.OnHitPerfect.Raise(false);
        RunUntil(() => Router.autoPlayBar.GetTime() > 0f);
        Click(Router.autoPlayBar);
        RunUntil(() => Managers.AutoPlay.IsAutoPlayActive);
    }

    /// <summary>Runs until the turn is over, and takes the prizes of bars on the way, packs of cards included.</summary>
    public void RunToEndOfTurn() => RunUntil(() =>
    {
        if (Router.popUps.FindShown<RewardClaimPopup>() is { } won)
        {
            Run(SECONDS_TO_LOOK);
            if (won.SceneObject.IsActiveInScene && won.claim.SceneObject.IsActiveInScene)
                Click(won.claim);
        }
        else if (Router.popUps.OpenPopups.OfType<CardsRevealPopup>().FirstOrDefault()?.FindPress() is { } next)
            Click(next);

        return !Board.IsTurnInProgress && !Board.IsGrantingGaeInProgress;
    });

    /// <summary>Closes all popups that follow a turn.</summary>
    /// <param name="until">A popup that is to stay open.</param>
    public void CloseNews(string until = "")
    {
        Popups popups = Router.popUps;
        while (popups.HasEventsInStack())
        {
            RunUntil(() => !popups.HasEventsInStack() || FindNews() != null);
            if (FindNews() is not { } news || news.id == until)
                return;

            Run(0.5f);
            if (news.SceneObject.IsActive)
                Click(news.FindWayOut()!);

            RunUntil(() => !news.SceneObject.IsActive);
        }

        PopUp? FindNews() => popups.OpenPopups.FirstOrDefault(popup => popup.SceneObject.IsActive && popup.FindWayOut() != null);
    }

    /// <summary>
    /// Presses the last button of every popup, even if it asks something. Invitations to an event's scene are closed instead, because the
    /// remaining popups would wait until the player has left that scene.
    /// </summary>
    public void AnswerNews() => GoOn(
        () => !Router.popUps.HasEventsInStack() && !Board.IsGrantingGaeInProgress,
        popup => popup is GaePopup { close: { } cross } && CanClick(cross) ? cross : null);

    /// <summary>Presses the last button of the front popup, on the board or in an event's scene, until the condition is true.</summary>
    /// <param name="choose">Chooses another button for popups that need it.</param>
    public void GoOn(Func<bool> condition, Func<PopUp, Button?>? choose = null) => RunUntil(() =>
    {
        IEnumerable<PopUp> inScene = Host.Scenes.Find<EventCanvas>()?.popUps.OpenPopups ?? [];
        if (Router.popUps.OpenPopups.Concat(inScene).FirstOrDefault(popup => popup.SceneObject.IsActiveInScene) is not { } front)
        {
            // A popup may have led to a page, and the others wait for the way back.
            if (!condition() && Router.HoldsPopups(Managers.UiEvents))
                Click(Router.menuTabs.GetTab(MenuTabConstants.GAME_TAB_NAME)!);
            return condition();
        }

        Run(SECONDS_TO_LOOK);
        if (Router.popUps.FindShown<ConfirmationItemPopUp>() is { } question && CanClick(question.finalFinishButton))
        {
            Click(question.finalFinishButton);
            return false;
        }

        Button? next = choose?.Invoke(front)
            ?? (front is CardsRevealPopup cards ? cards.FindPress() : front.SceneObject.GetAllBelow<Button>().LastOrDefault(CanClick));
        if (next.Exists() && CanClick(next))
            Click(next);
        return false;
    }, 90f);

    /// <summary>Throws when the balances in the game, on the screen and on the server differ.</summary>
    public void AssertEqualBooks()
    {
        if (EqualBooks.FindDifference(Server, this) is { } difference)
            throw new InvalidOperationException(difference);
    }

    public override void Dispose()
    {
        base.Dispose();
        Cable?.Dispose();
        Server.Dispose();
    }

    private void ComeToBoard()
    {
        RunToBoard();
        Board = Find<GamePlayManager>();
        Router = Find<Router>();
        Run(Board.gameStartDelay + 0.5f);
    }

    /// <summary>Creates this device's player and changes their record before the game starts.</summary>
    private void PreparePlayer(Action<PlayerSession> prepare)
    {
        using var client = new Client(Config.titleId, Server.Address.Host, Server.Address.Port, Server.Key, false, Host);
        LoginResult login = this.Await(client.AnonymousLogin(DeviceInfoProvider.GetDeviceIdentifier(Host.Preferences)));
        Server.Change(login.playfabResult.PlayerId, prepare);
    }
}
