using System.Net;
using Kestrane.Ombrix;
using Kestrane.Platform;
using Kestrane.Stage;
using Kestrane.Tarnhold;
using Kestrane.Tests.Account;
using Kestrane.Tests.Backend;
using Kestrane.Tolvik;

namespace Kestrane.Tests.Ui;

public sealed class MenuShould : IDisposable
{
    private const float MOMENT = 0.5f;

    private readonly StartedServer server = new(
        HeadlessGame.Today, (_, text) => text
            .Replace("\"canWithdraw\": false", "\"canWithdraw\": true")
            .Replace("\"Instagram\": \"\"", "\"Instagram\": \"https://example.org/furrowmint\""));

    public void Dispose() => server.Dispose();

    [Fact]
    public void KeepSettingsFromOneStartToTheNext()
    {
        string player;
        using (StartedGame first = StartGame())
        {
            player = first.Find<GameManager>().Models.Player.GetPlayFabId();
            Assert.Equal((-6f, 0f), (first.Host.Mixer.GetDecibels("Music"), first.Host.Mixer.GetDecibels("FX")));

            OpenSettings(first);
            first.Click(FindSwitch(first, "Music"));
            first.Click(FindSwitch(first, "AttackStealNotification"));
            first.RunUntilIdle();
            Assert.Equal(-80f, first.Host.Mixer.GetDecibels("Music"));
        }

        Assert.True(server.Look(player, record => record.Read<SavedSettings>("settings")!.IsSocialNotificationsOff));
        using StartedGame second = StartGame();
        Assert.Equal((-80f, 0f), (second.Host.Mixer.GetDecibels("Music"), second.Host.Mixer.GetDecibels("FX")));
        OpenSettings(second);
        Assert.Equal([0, 1, 1, 0], from id in (string[])["Music", "FX", "GeneralNotification", "AttackStealNotification"]
                                   select FindSwitch(second, id).GetState());
    }

    [Fact]
    public void SendAChoiceThatTheServerHasMissedAtTheNextStart()
    {
        string player;
        using (StartedGame first = StartGame())
        {
            player = first.Find<GameManager>().Models.Player.GetPlayFabId();
            OpenSettings(first);
            first.ExpectsErrors = true;
            server.Stop();
            first.Click(FindSwitch(first, "AttackStealNotification"));
            first.Run(MOMENT);
        }

        server.Start();
        using StartedGame second = StartGame();
        Assert.True(server.Look(player, record => record.Read<SavedSettings>("settings")?.IsSocialNotificationsOff));
    }

    [Fact]
    public void CloseTheTopmostViewWithTheBackKey()
    {
        using StartedGame game = StartGame();
        OpenSettings(game);
        Tolvik.Character character = game.Find<GameManager>().Models.Characters.FindPlaying(game.Player)!;
        Ombrix.Card shown = game.Find<MenuPanel>().playerCard;
        Assert.Equal((character.sprite, $"builds with {character.name}"), (shown.image!.Picture, shown.txt!.textEl.Text));
        Popups popups = game.Find<Router>().popUps;
        ToggleButton menu = game.Find<MainMenu>().menuButton;

        game.PressBack();
        game.PressBack();
        game.Run(MOMENT);
        Assert.Equal((0, 1), (popups.OpenPopupsAmount, menu.GetState()));

        game.PressBack();
        game.Run(MOMENT);
        Assert.Equal((0, 0), (popups.OpenPopupsAmount, menu.GetState()));

        game.PressBack();
        game.Run(MOMENT);
        Assert.Equal("gameQuitPopup", Assert.Single(popups.OpenPopups).id);
    }

    /// <summary>Many players double-click everything. The ranking's cross lies over the button of the menu.</summary>
    [Fact]
    public void TakeADoubleClickOnItsButtonForOneAndNoneThatClosesAPopupOverIt()
    {
        using StartedGame game = StartGame();
        ClickEntry(game, "Leaderboard");
        game.RunUntil(() => game.Host.Scenes.Find<LeaderboardPopUp>() != null);
        game.Run(MOMENT);
        ToggleButton menu = game.Find<MainMenu>().menuButton;
        game.Click(game.Find<LeaderboardPopUp>().close!);
        game.Run(0.2f);
        Assert.True(HeadlessGame.CanClick(menu.clickButton!));
        game.Tap();
        game.Run(MOMENT);
        Assert.Equal(1, menu.GetState());

        game.Tap();
        game.Run(0.2f);
        game.Tap();
        game.Run(MOMENT);
        Assert.Equal(0, menu.GetState());
    }

    /// <summary>A press beside the open menu closes it, also one on the place of the build button.</summary>
    [Fact]
    public void CloseByADoubleClickBesideItAndStartNoTurn()
    {
        using StartedGame game = StartGame();
        PlayButton build = game.Find<PlayButton>();
        game.RunUntil(() => build.isInteractable);
        game.PointAt(build);
        game.Find<MainMenu>().MenuTrigger();
        game.Run(MOMENT);
        game.Tap();
        game.Run(0.2f);
        game.Tap();
        game.Run(MOMENT);
        Assert.Equal((0, false), (game.Find<MainMenu>().menuButton.GetState(), game.Find<GamePlayManager>().IsTurnInProgress));
    }

    [Fact]
    public void AskWhetherToQuitAlsoIfThatWasAskedWhileTheGameLoaded()
    {
        StartGame().Dispose();
        using var game = new StartedGame(server);
        game.Start();
        game.RunUntil(() => game.Find<GameManager>().Managers != null);
        game.PressBack();
        game.RunUntil(() => game.Host.Scenes.FindByName("gameQuitPopup") != null);

        game.RunUntil(() => game.IsOnBoard);
        game.RunUntil(() => game.Find<PlayButton>().isInteractable);
        game.PressBack();
        game.Run(MOMENT);
        Assert.Equal("gameQuitPopup", Assert.Single(game.Find<Router>().popUps.OpenPopups).id);
    }

    [Fact]
    public void ConnectFacebookAndLogOut()
    {
        var facebook = new ScriptedFacebook { NextToken = "token of Ada" };
        using var open = new StartedServer(HeadlessGame.Today);
        using var game = new StartedGame(open);
        game.Config.Platform = new PlatformServices { SocialLogin = facebook };
        game.Start();
        EnterAsGuest(game);

        ClickEntry(game, "Facebook");
        game.RunUntil(() => game.Find<MainMenu>().menuButton.GetState() == 0);
        game.Run(MOMENT);
        Assert.True(game.Player.HasFacebookId());

        TakePresent(game);

        OpenSettings(game);
        AskToLogOut(game);
        game.Click(game.Find<AreYouSurePopup>().cancelButton);
        game.Run(MOMENT);
        Assert.True(facebook.IsLoggedIn);

        AskToLogOut(game);
        game.Click(game.Find<AreYouSurePopup>().confirmButton);
        game.RunUntil(() => !game.IsOnBoard);
        Assert.False(facebook.IsLoggedIn);
    }

    /// <summary>
    /// A cover lies over the screen while an account is connected. It must not lie over the fields that the player has to fill in.
    /// </summary>
    [Fact]
    public void LetThePlayerTypeTheCodeOfAnAccount()
    {
        using var open = new StartedServer(HeadlessGame.Today);
        using var game = new StartedGame(open);
        var store = new EncryptedStore(game.Host.App.DataFolder, game.Host.Report);
        string device = DeviceInfoProvider.GetDeviceIdentifier(game.Host.Preferences);
        game.Config.Platform =
            new PlatformServices { SocialLogin = new AccountSignIn(open.Address, open.Key, device, store), ProtectedStore = store };
        game.Start();
        EnterAsGuest(game);

        ClickEntry(game, "Facebook");
        game.Click(See().close!);
        game.RunUntil(() => game.Find<Router>().popUps.IsQuiet && game.Find<MainMenu>().menuButton.GetState() == 0);
        Assert.False(game.Player.HasFacebookId());

        game.Run(MOMENT);
        ClickEntry(game, "Facebook");
        AccountPopup popup = See();
        game.Type(popup.nameInput!, "Ada");
        game.Type(popup.passphraseInput, "seven grey herons");
        game.Click(popup.joinButton!);
        game.RunUntil(() => game.Player.HasFacebookId());
        TakePresent(game);
        Assert.True(game.Find<GameManager>().Managers!.Features.Get<AvatarSelectionManager>().CanShowAvatarSelectionPopup);

        // Before signing out, the player can make sure of the passphrase, and goes on with the same login.
        string ada = game.Player.GetPlayFabId();
        OpenSettings(game);
        AskToLogOut(game);
        LogOutPopup question = game.Find<LogOutPopup>();
        Assert.Contains("belongs to Ada", question.bodyTextHolder!.textEl!.Text);
        game.Click(question.passphraseButton);
        game.RunUntil(() => game.Host.Scenes.FindByName("passphrasePopup") is { IsActiveInScene: true });
        game.Run(MOMENT);
        AccountPopup change = game.Host.Scenes.FindByName("passphrasePopup")!.Get<AccountPopup>()!;
        game.Type(change.passphraseInput, "nine white storks");
        game.Click(change.enterButton);
        game.RunUntil(() => !change.SceneObject.IsActiveInScene);
        game.Await(game.Player.LoadNakamaPlayer());

        game.Click(question.confirmButton);
        game.RunUntil(() => !game.IsOnBoard);
        EnterAsGuest(game);
        Assert.NotEqual(ada, game.Player.GetPlayFabId());

        AccountPopup See()
        {
            game.RunUntil(() => game.Host.Scenes.Find<AccountPopup>() is { SceneObject.IsActiveInScene: true });
            game.Run(MOMENT);
            return game.Find<AccountPopup>();
        }
    }

    [Fact]
    public void ShowTheAddressOfAPageWhereThereIsNoBrowser()
    {
        var browser = new WebPages { IsInstalled = false };
        using StartedGame game = StartGame(new PlatformServices { Links = browser });
        OpenSettings(game);
        for (int press = 0; press < 2; press++)
        {
            var search = new TaskCompletionSource();
            browser.Search = search.Task;
            game.Click(game.Find<SettingsMenu>().myButtons.Find(button => button.id == "ContactUs")!);
            game.RunUntil(() => game.Host.Scenes.FindByName("loading") is { IsActiveInScene: true });
            search.SetResult();
            game.RunUntil(() => game.Host.Scenes.FindByName("noBrowserPopup") is { IsActiveInScene: true });
            PopUp popup = game.Host.Scenes.FindByName("noBrowserPopup")!.Get<PopUp>()!;
            Assert.EndsWith($"\n{browser.Opened[press]}", popup.bodyTextHolder!.textEl!.Text);

            game.Run(MOMENT);
            game.Click(popup.SceneObject.GetAllBelow<Button>().First(button => button.Label?.Text == "Copy"));
            Assert.Equal($"{browser.Opened[press]}", game.Host.Input.Paste());
            game.Click(popup.actionButton!);
            game.RunUntil(() => !popup.SceneObject.IsActiveInScene);
        }
    }

    [Fact]
    public void LinkToPagesThatExist()
    {
        var browser = new WebPages();
        using StartedGame game = StartGame(new PlatformServices { Links = browser });
        OpenSettings(game);
        foreach (string id in (string[])
            ["ContactUs", "ResponsibleGaming", "PrivacyPolicy", "TermsAndCondition", "WithdrawFromPurchase", "DeleteAccount"])
            game.Click(game.Find<SettingsMenu>().myButtons.Find(button => button.id == id)!);

        game.RunUntil(() => game.Sees<AreYouSurePopup>());
        game.Run(MOMENT);
        game.Click(game.Find<AreYouSurePopup>().confirmButton);
        game.RunUntil(() => browser.Opened.Count == 6);

        Assert.All(browser.Opened, WebPages.AssertExists);
        Assert.EndsWith(game.Player.GetPlayFabId(), browser.Opened[^1].Query);
    }

    /// <summary>These pages know the player by a pass, for which the game asks the server.</summary>
    [Theory]
    [InlineData("ResponsibleGaming")]
    [InlineData("DeleteAccount")]
    public void SayThatAPageCantBeOpened(string id)
    {
        var network = new FaultyNetwork();
        using StartedGame game = StartGame(network: network);
        OpenSettings(game);
        game.ExpectsErrors = true;
        network.Answer = request => request.RequestUri!.Segments[^1] is "GetBreakPass" or "GetDeletionPass"
            ? FaultyNetwork.Reply(HttpStatusCode.InternalServerError) : null;
        game.Click(game.Find<SettingsMenu>().myButtons.Find(button => button.id == id)!);
        if (id == "DeleteAccount")
        {
            game.RunUntil(() => game.Sees<AreYouSurePopup>());
            game.Run(MOMENT);
            game.Click(game.Find<AreYouSurePopup>().confirmButton);
        }

        game.RunUntil(() => game.Host.Scenes.FindByName("loading") is { IsActiveInScene: true });
        game.RunUntil(() => game.Host.Scenes.FindByName("errorPopup") is { IsActiveInScene: true });
    }

    [Fact]
    public void RememberVolumeAndSize()
    {
        using StartedGame game = StartGame();
        OpenSettings(game);
        SettingsMenu menu = game.Find<SettingsMenu>();
        game.Click(menu.volume);
        Assert.InRange(game.Host.Mixer.GetDecibels("FX"), -6.5f, -5.5f);
        game.Click(FindSwitch(game, "FullScreen"));
        Assert.True(game.Host.App.IsFullScreen);
        Assert.Equal((50, 1), (game.Host.Preferences.GetInt("Volume"), game.Host.Preferences.GetInt("FullScreen")));
    }

    [Fact]
    public void ShowOnlyTheSocialPagesThatTheServerNames()
    {
        var browser = new WebPages();
        using StartedGame game = StartGame(new PlatformServices { Links = browser });
        OpenSettings(game);
        SettingsMenu menu = game.Find<SettingsMenu>();
        Assert.False(menu.facebookLike.SceneObject.IsActive);
        game.Click(menu.instagramLike);
        game.RunUntil(() => browser.Opened.Count == 1);
        Assert.Equal("https://example.org/furrowmint", browser.Opened[0].AbsoluteUri);
    }

    [Fact]
    public void ExcludePlayersWhoAskForABreak()
    {
        var browser = new WebPages();
        using (StartedGame game = StartGame(new PlatformServices { Links = browser }))
        {
            OpenSettings(game);

            // Somebody else on the computer has read the page's address, and the player says no.
            Choose(days: 365, isConfirmed: false);
            Choose(days: 1, isConfirmed: true);

            void Choose(int days, bool isConfirmed)
            {
                browser.Opened.Clear();
                game.Click(game.Find<SettingsMenu>().myButtons.Find(button => button.id == "ResponsibleGaming")!);
                game.RunUntil(() => browser.Opened.Count == 1);
                Uri page = browser.Opened[0];
                Assert.True(WebPages.Post(new Uri(page, "/responsible_gaming/break"), new { pass = page.Fragment[1..], days }));
                Assert.False(WebPages.Post(new Uri(page, "/responsible_gaming/break"), new { pass = page.Fragment[1..], days }));
                Answer(game, days == 1 ? "a day" : "365 days", isConfirmed);
                game.RunUntilIdle();
            }
        }

        using var again = new StartedGame(server);
        again.Start();
        again.RunUntil(() => again.Host.Scenes.FindByName("selfExclusionPopup") is { IsActiveInScene: true });
    }

    [Fact]
    public void DeleteAnIslandOnlyIfThePlayerSaysSoInTheGame()
    {
        var browser = new WebPages();
        using StartedGame game = StartGame(new PlatformServices { Links = browser });
        string player = game.Player.GetPlayFabId();
        OpenSettings(game);
        game.Click(game.Find<SettingsMenu>().myButtons.Find(button => button.id == "DeleteAccount")!);
        game.RunUntil(() => game.Sees<AreYouSurePopup>());
        game.Run(MOMENT);
        game.Click(game.Find<AreYouSurePopup>().confirmButton);
        game.RunUntil(() => browser.Opened.Count == 1);

        Assert.True(WebPages.Post(new Uri(browser.Opened[0], "/deletion"), new { pass = browser.Opened[0].Fragment[1..] }));
        Answer(game, "delete this island", isConfirmed: true);
        game.RunUntil(() => !game.IsOnBoard);
        game.RunToBoard();
        Assert.NotEqual(player, game.Player.GetPlayFabId());
    }

    [Fact]
    public void VibrateOnlyIfThePlayerWantsIt()
    {
        var hand = new Hand();
        using StartedGame game = StartGame(new PlatformServices { Haptics = hand });
        Build(game);
        Assert.Equal([HapticType.LightImpact, HapticType.MediumImpact], hand.Felt.Distinct());
        Assert.Equal([HapticPreset.Failure], hand.Events);

        OpenSettings(game);
        game.Click(FindSwitch(game, "Vibration"));
        game.PressBack();
        game.Run(MOMENT);
        game.PressBack();
        game.Run(MOMENT);
        hand.Felt.Clear();
        hand.Events.Clear();
        Build(game);
        Assert.Empty(hand.Felt);
        Assert.Empty(hand.Events);
    }

    private StartedGame StartGame(PlatformServices? platform = null, FaultyNetwork? network = null)
    {
        var game = new StartedGame(server);
        game.Config.Platform = platform ?? new PlatformServices();
        game.Config.WrapTransport = network == null ? null : network.Wrap;
        game.Start();
        game.RunToBoard();
        game.RunUntil(() => game.Find<PlayButton>().isInteractable);
        return game;
    }

    private sealed record SavedSettings(bool IsSocialNotificationsOff);

    private sealed class Hand : IHaptics
    {
        public List<HapticType> Felt { get; } = [];
        public List<HapticPreset> Events { get; } = [];
        public bool IsSupported => true;
        public event Action? OnStopped;
        public void Play(HapticType type) => Felt.Add(type);
        public void Play(HapticPreset preset) => Events.Add(preset);
        public void Play(HapticClip clip, HapticPreset fallback, bool isLooping) { }
        public void Stop() => OnStopped?.Invoke();
    }

    private static void EnterAsGuest(StartedGame game)
    {
        game.RunAndAnswerUntil(() => game.Sees<LoginPanel>());
        game.Run(MOMENT);
        LoginPanel panel = game.Find<LoginPanel>();
        game.Click(panel.GuestButton);
        game.RunUntil(() => panel.GuestSecondButton.SceneObject.IsActiveInScene);
        game.Run(MOMENT);
        game.Click(panel.GuestSecondButton);
        game.RunToBoard();
        game.RunUntil(() => game.Find<PlayButton>().isInteractable);
    }

    private static void Build(StartedGame game)
    {
        game.Press(game.Find<PlayButton>());
        game.Run(0.15f);
        game.Release();
        game.RunUntil(() => game.Find<PlayButton>().isInteractable);
    }

    /// <summary>Takes the present for the connection, which opens as soon as the menu closes, and not only at the next start.</summary>
    private static void TakePresent(StartedGame game)
    {
        Popups popups = game.Find<Router>().popUps;
        game.RunUntil(() => popups.FindShown<RewardClaimPopup>() is { id: "facebookThankYou" });
        game.Run(2f);
        game.Click(popups.FindShown<RewardClaimPopup>()!.claim);
        game.RunUntil(() => popups.IsQuiet);
        game.Run(MOMENT);
    }

    /// <summary>Answers the game's question whether a web page may do something.</summary>
    private static void Answer(StartedGame game, string question, bool isConfirmed)
    {
        game.RunUntil(() => game.Host.Scenes.FindByName("pageQuestionPopup") is { IsActiveInScene: true });
        game.Run(MOMENT);
        AreYouSurePopup popup = game.Host.Scenes.FindByName("pageQuestionPopup")!.Get<AreYouSurePopup>()!;
        Assert.Contains(question, popup.bodyTextHolder!.textEl!.Text);
        game.Click(isConfirmed ? popup.confirmButton : popup.cancelButton);
        game.RunUntil(() => !popup.SceneObject.IsActiveInScene);
    }

    private static void AskToLogOut(StartedGame game)
    {
        game.Click(game.Find<SettingsMenu>().logOutButton);
        game.RunUntil(() => game.Sees<AreYouSurePopup>());
        game.Run(MOMENT);
    }

    private static void ClickEntry(StartedGame game, string id)
    {
        game.Click(game.Find<MainMenu>().menuButton);
        game.Run(MOMENT);
        game.Click(game.Find<MenuPanel>().myButtons.Find(button => button.id == id)!);
    }

    private static void OpenSettings(StartedGame game)
    {
        // Switches for functions that this device lacks are hidden.
        PopUp settings = game.Await(game.Find<Router>().popUps.FindAsync("settingsPopup"))!;
        foreach (ToggleButton hidden in settings.SceneObject.GetAllBelow<ToggleButton>())
            hidden.Show();

        ClickEntry(game, "Settings");
        game.RunUntil(() => game.Host.Scenes.Find<SettingsMenu>() != null);
        game.Run(MOMENT);
    }

    private static ToggleButton FindSwitch(StartedGame game, string id) =>
        (ToggleButton)game.Find<SettingsMenu>().myButtons.Find(button => button.id == id)!;
}
