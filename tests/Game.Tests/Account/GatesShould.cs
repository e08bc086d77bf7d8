using Kestrane.Ombrix;
using Kestrane.Platform;
using Kestrane.Stage;
using Kestrane.Tests.Backend;
using Vrell.Update;

namespace Kestrane.Tests.Account;

public sealed class GatesShould() : Devices(changeContent: (file, text) => file switch
{
    "new-player.json" => text.Replace("\"asksAge\": false", "\"asksAge\": true"),
    "title-data.json" => text.Replace("\"vrell_version\": \"1.0.0\"", "\"vrell_version\": \"99.0.0\"")
        .Replace("\"must_update\": false", "\"must_update\": true"),
    _ => text
})
{
    [Theory]
    [InlineData("30", true)]
    [InlineData("18", true)]
    [InlineData("17", false)]
    public void LetGrownUpsPlay(string age, bool isLetIn)
    {
        using (Installation first = Open())
        {
            first.Start();
            first.AcceptPolicy();
            AgePopup popup = See<AgePopup>(first);
            Assert.False(popup.confirmButton!.IsInteractable);
            first.Type(popup.input, age);
            first.Click(popup.confirmButton);

            if (isLetIn)
            {
                first.Do(() => first.LoggingIn);
            }
            else
            {
                // Back at the login, the game doesn't ask for the age again, but still refuses the player.
                CloseTooYoung(first);
                first.RunUntil(() => first.Login.login.SceneObject.IsActive);
                first.Run(0.5f);
                first.Click(first.Login.login.GuestButton);
                CloseTooYoung(first);
                Assert.False(first.LoggingIn.IsCompleted);
            }
        }

        using Installation second = Open();
        second.Start();
        if (isLetIn)
            second.Do(() => second.LoggingIn);
        else
            See<AgeGateFailedPopup>(second);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    [InlineData(true, true)]
    public void LetAGrownUpSignInWhereAChildWasSignedIn(bool isAgeKnown, bool hasTakenABreak = false)
    {
        string grownUp;
        var facebook = new ScriptedFacebook { NextToken = "grown-up" };
        using (Installation home = Open("home", new PlatformServices { SocialLogin = facebook }))
        {
            if (isAgeKnown)
            {
                SignInAndTell(home, "30");
                home.Do(() => home.LoggingIn);
            }
            else
            {
                facebook.AccessToken = facebook.NextToken;
                home.Do(() => home.Player.AnonymousLogin("home"));
                home.Do(home.Player.LinkFacebook);
            }

            grownUp = home.Player.GetPlayFabId();
        }

        if (hasTakenABreak)
            Server.Change(grownUp, player => player.Write("break_until", DateTimeOffset.MaxValue));

        facebook = new ScriptedFacebook { NextToken = "child" };
        using Installation shared = Open("shared", new PlatformServices { SocialLogin = facebook });
        AgePopup question = SignInAndTell(shared, "12");
        CloseTooYoung(shared);
        facebook.NextToken = "grown-up";
        shared.RunUntil(() => shared.Login.login.SceneObject.IsActive);
        shared.Run(0.5f);
        shared.Click(shared.Login.login.FacebookButton);
        if (!isAgeKnown)
        {
            shared.RunUntil(() => question.SceneObject.IsActive);
            shared.Run(0.5f);
            Assert.False(question.confirmButton!.IsInteractable);
            shared.Type(question.input, "30");
            shared.Click(question.confirmButton);
        }

        if (hasTakenABreak)
        {
            shared.RunUntil(() => shared.Login.popups.OpenPopups is [{ id: "selfExclusionPopup" }]);
            return;
        }

        shared.Do(() => shared.LoggingIn);
        Assert.Equal(grownUp, shared.Player.GetPlayFabId());

        static AgePopup SignInAndTell(Installation game, string age)
        {
            game.Start();
            game.AcceptPolicy();
            game.Click(game.Login.login.FacebookButton);
            AgePopup popup = See<AgePopup>(game);
            game.Type(popup.input, age);
            game.Click(popup.confirmButton!);
            return popup;
        }
    }

    [Fact]
    public void LeadPlayersWithAWrongAgeToSupport()
    {
        var browser = new WebPages();
        using Installation game = Open(platform: new PlatformServices { Links = browser });
        game.Start();
        game.AcceptPolicy();
        AgePopup popup = See<AgePopup>(game);
        game.Type(popup.input, "17");
        game.Click(popup.confirmButton!);
        AgeGateFailedPopup failed = See<AgeGateFailedPopup>(game);
        game.Click(failed.redirectSupportButton);
        WebPages.AssertExists(Assert.Single(browser.Opened));

        // The help beside the login names the player, too.
        game.Click(failed.confirmButton!);
        game.Run(1f);
        game.Click(game.Login.supportRedirectButton);
        Assert.Equal(browser.Opened[0], browser.Opened[1]);
        Assert.EndsWith($"={game.Player.GetPlayFabId()}", browser.Opened[1].Query, StringComparison.Ordinal);
    }

    [Fact]
    public void AcceptAnAgeTypedOnTheKeyboard()
    {
        using Installation game = Open();
        game.Start();
        game.AcceptPolicy();
        See<AgePopup>(game);
        game.HoldKey(Keys.Enter, 0.05f);
        Assert.False(game.LoggingIn.IsCompleted);

        game.Type("30");
        game.HoldKey(Keys.Enter, 0.05f);
        game.Do(() => game.LoggingIn);
        Assert.Equal(30, game.Player.Age);
    }

    [Fact]
    public void KeepSelfExcludedPlayersOut()
    {
        string id = Enter("device");
        Server.Change(id, player => player.Write("break_until", DateTimeOffset.MaxValue));

        var network = new FaultyNetwork();
        foreach (string? failingPath in new[] { null, "/ostrel", "/v2/rpc/getcredentials" })
        {
            // If the question fails, the last known answer counts.
            network.RefusedPath = failingPath;
            using Installation again = Open(wrapTransport: network.Wrap);
            again.ExpectsErrors = true;
            again.Start();
            Assert.Equal("selfExclusionPopup", Assert.Single(again.Login.popups.OpenPopups).id);
            again.Run(5f);
            Assert.False(again.LoggingIn.IsCompleted);
        }

        // The break applies neither to another player nor to one without a known answer.
        using Installation other = Open("other", wrapTransport: network.Wrap);
        other.ExpectsErrors = true;
        other.Enter();
    }

    [Theory]
    [InlineData(true, false)]
    [InlineData(false, true)]
    public void AskForAnUpdateOnlyWhenTheStoreHasOne(bool hasUpdate, bool isLetIn)
    {
        Enter("device");
        using Installation game = Open(platform: new PlatformServices { AppUpdates = new Store(hasUpdate) });
        game.Start(checkForNewVersion: true);

        if (isLetIn)
        {
            game.Do(() => game.LoggingIn);
            return;
        }

        DynamicPopup popup = See<DynamicPopup>(game);
        game.PressBack();
        game.Click(popup.confirmButton!);
        game.Run(2f);
        Assert.Equal("Install", popup.confirmButton!.Label!.Text);
        Assert.False(game.LoggingIn.IsCompleted);
    }

    private string Enter(string device)
    {
        using Installation game = Open(device);
        game.Enter();
        return game.Player.GetPlayFabId();
    }

    private static T See<T>(Installation game) where T : PopUp
    {
        game.RunUntil(() => game.Host.Scenes.FindAll<T>().Count > 0);
        game.Run(0.5f);
        return game.Find<T>();
    }

    private static void CloseTooYoung(Installation game)
    {
        AgeGateFailedPopup popup = See<AgeGateFailedPopup>(game);
        game.Click(popup.confirmButton!);
        game.RunUntil(() => !popup.SceneObject.IsActive);
    }

    private sealed class Store(bool hasUpdate) : IVrellAppUpdateManager
    {
        public Task<CheckAppUpdateResponse> CheckAppUpdate() =>
            Task.FromResult(new CheckAppUpdateResponse(ResponseCode.OK, hasUpdate));

        public Task<CommonResponse> PerformUpdate(bool userConfirmation) => Task.FromResult(new CommonResponse(ResponseCode.OK));
        public Task<CommonResponse> PreloadUpdate() => Task.FromResult(new CommonResponse(ResponseCode.OK));
    }
}
