using System.Net.Http.Json;
using System.Text;
using Kestrane.Ombrix;
using Kestrane.Platform;
using Kestrane.Stage;
using Kestrane.Tolvik;
using Microsoft.Data.Sqlite;

namespace Kestrane.Tests.Account;

/// <summary>Players on a shared server, who sign in with a name and a passphrase.</summary>
public sealed class AccountSignInShould : Devices
{
    private const string PASSPHRASE = "seven grey herons", OTHER_PASSPHRASE = "nine white storks";

    private readonly Dictionary<string, AccountSignIn> signIns = [];

    [Fact]
    public void LeadPlayersToTheirIslandsUntilTheyLogOutOrDeleteThem()
    {
        string ada, ben;
        using (Installation adasGame = OpenDevice("ada"), bensGame = OpenDevice("ben"))
        {
            ada = Join(adasGame, "Ada");
            ben = Join(bensGame, "Ben");
            Assert.True(adasGame.Do(adasGame.Client.GrantFacebookReward));
            Assert.Equal("Ada", adasGame.Player.fbData.firstName);
            Assert.Equal("Ada", adasGame.Player.DisplayName);

            adasGame.Do(adasGame.Player.GetSuggestedFriends);
            Assert.Contains(adasGame.Do(() => adasGame.Player.SuggestedFriends(20)), player => player.Id == ben);
            adasGame.Do(() => adasGame.Player.SendFriendRequest(ben));
            bensGame.Do(() => bensGame.Player.RespondToFriendRequest(ada, true));
        }

        // A second device without any data.
        using (Installation away = OpenDevice("away"))
        {
            SignIn(away, "ada ", PASSPHRASE);
            Assert.Equal(ada, away.Player.GetPlayFabId());
            Assert.Contains(ben, away.Player.friendsInfo.Keys);
        }

        using (Installation again = OpenDevice("away"))
        {
            again.Start();
            again.Do(() => again.LoggingIn);
            Assert.Equal(ada, again.Player.GetPlayFabId());
            again.Login.LogOut();
        }

        using (Installation left = OpenDevice("away"))
        {
            left.Start();
            left.ChooseGuest();
            Assert.NotEqual(ada, left.Player.GetPlayFabId());
        }

        using (Installation home = OpenDevice("ada"))
        {
            home.Start();
            home.Do(() => home.LoggingIn);
            Assert.Equal(ada, home.Player.GetPlayFabId());
            Delete(home.Do(home.Client.GetDeletionPass));
            string question = home.Do(home.Client.ListNotifications).Single(waiting => waiting.Code == (int)NotificationId.PageAsked).Content;
            home.Do(() => home.Client.AnswerPage($"{Json.Read<Dictionary<string, object?>>(question)!["id"]}", true));
        }

        using (Installation gone = OpenDevice("ada"))
        {
            gone.Start();
            Assert.False(signIns["ada"].IsLoggedIn);
            gone.ChooseGuest();
            Assert.NotEqual(ada, gone.Player.GetPlayFabId());
        }

        using Installation friend = OpenDevice("ben");
        friend.Start();
        friend.Do(() => friend.LoggingIn);
        Assert.Equal(ben, friend.Player.GetPlayFabId());
        Assert.DoesNotContain(ada, friend.Player.friendsInfo.Keys);
    }

    /// <summary>After the first one has signed out, the second one begins anew on the same computer, and each finds their own island again.</summary>
    [Fact]
    public void LetTwoPeopleShareAComputer()
    {
        string ada, ben;
        using (Installation first = OpenDevice("shared"))
        {
            ada = Join(first, "Ada");
            first.Host.Preferences.SetInt("HasSeenAutoPlayPopup", 1);
            first.Do(first.Login.SignOut);
            Assert.Equal(0, first.Host.Preferences.GetInt("HasSeenAutoPlayPopup"));
        }

        using (Installation second = OpenDevice("shared"))
        {
            ben = Join(second, "Ben");
            Assert.NotEqual(ada, ben);
            second.Do(second.Login.SignOut);
        }

        foreach ((string name, string island) in new[] { ("Ada", ada), ("Ben", ben) })
        {
            using Installation again = OpenDevice("shared");
            SignIn(again, name, PASSPHRASE);
            Assert.Equal(island, again.Player.GetPlayFabId());
            again.Do(again.Login.SignOut);
        }
    }

    /// <summary>Too many strangers have come at once. Who has an account needs no new island, neither after a sign-out nor on a new device.</summary>
    [Fact]
    public void LetPlayersWithAnAccountInWhileTheServerTakesNoNewOnes()
    {
        string ada;
        using (Installation home = OpenDevice("home"))
        {
            ada = Join(home, "Ada");
            home.Do(home.Login.SignOut);
        }
        Server.Stop();
        Server.IsShared = true;
        Server.Start();
        using var web = new HttpClient(new SocketsHttpHandler { UseProxy = false }) { BaseAddress = Server.Address };
        web.DefaultRequestHeaders.Authorization = new("Basic", Convert.ToBase64String(Encoding.UTF8.GetBytes(Server.Key + ":")));
        for (int number = 0; Send(number); number++)
        {
        }
        long players = CountPlayers();

        using (Installation home = OpenDevice("home"))
        {
            SignIn(home, "Ada", PASSPHRASE);
            Assert.Equal(ada, home.Player.GetPlayFabId());
        }

        using Installation away = OpenDevice("away");
        away.Start();
        away.AcceptPolicy();
        Close("crowdedPopup");
        away.RunUntil(() => away.Login.login.SceneObject.IsActive);
        away.Click(away.Login.login.GuestButton);
        away.Run(0.5f);
        away.Click(away.Login.login.GuestSecondButton);
        Close("crowdedPopup");
        away.RunUntil(() => away.Login.login.SceneObject.IsActive);
        away.Click(away.Login.login.FacebookButton);
        JoinInVainAndEnterAsAda(away, "wait a moment");
        Assert.Equal(ada, away.Player.GetPlayFabId());
        Assert.Equal(players, CountPlayers());

        bool Send(int number) =>
            Task.Run(() => web.PostAsJsonAsync("/hosted/LoginWithDevice", new { DeviceId = $"{number}" }))
                .GetAwaiter().GetResult().IsSuccessStatusCode;

        long CountPlayers() => Server.Look(ada, record => record.Store.Value<long>("SELECT count(*) FROM players"));

        void Close(string popup)
        {
            away.RunUntil(() => away.Host.Scenes.FindByName(popup) is { IsActiveInScene: true });
            away.Run(0.5f);
            away.Click(away.Host.Scenes.FindByName(popup)!.Get<PopUp>()!.actionButton!);
            away.RunUntil(() => away.Host.Scenes.FindByName(popup) is not { IsActiveInScene: true });
        }
    }

    /// <summary>A sign-in that has run out leaves the island on the device, and only its player's account leads there.</summary>
    [Fact]
    public void KeepAnIslandForItsAccountAfterTheSignInHasRunOut()
    {
        string ada;
        using (Installation home = OpenDevice("home"))
            ada = Join(home, "Ada");
        new EncryptedStore(Path.Combine(Server.PlayerFolder, "home"), (what, error) => Assert.Fail($"{what} {error}"))
            .Delete($"account_token {Server.Address.Authority}");

        using Installation again = OpenDevice("home");
        again.Start();
        again.RunUntil(() => again.Login.login.SceneObject.IsActive);
        again.Run(0.5f);
        Assert.Equal(ada, again.Player.GetPlayFabId());
        again.Click(again.Login.login.FacebookButton);
        JoinInVainAndEnterAsAda(again, "belongs to Ada");
        Assert.Equal(ada, again.Player.GetPlayFabId());
    }

    [Fact]
    public void SignOutAllOtherDevicesWhenThePassphraseChanges()
    {
        string ada;
        using (Installation home = OpenDevice("home"))
            ada = Join(home, "Ada");
        using (Installation away = OpenDevice("away"))
            SignIn(away, "Ada", PASSPHRASE);

        using (Installation home = OpenDevice("home"))
        {
            home.Start();
            home.Do(() => home.LoggingIn);
            Task changing = home.Login.ChangePassphrase();
            AccountPopup popup = See(home);
            home.Type(popup.passphraseInput, "short");
            home.Click(popup.enterButton);
            home.RunUntil(() => popup.message.Text.Contains("at least 8", StringComparison.Ordinal));
            home.Type(popup.passphraseInput, OTHER_PASSPHRASE);
            home.Click(popup.enterButton);
            home.Do(() => changing);
        }

        using (Installation away = OpenDevice("away"))
        {
            away.Start();
            away.RunUntil(() => away.Login.login.SceneObject.IsActive);
            away.Run(0.5f);
            away.Click(away.Login.login.FacebookButton);
            AccountPopup popup = Fill(away, "Ada", PASSPHRASE);
            away.Click(popup.enterButton);
            away.RunUntil(() => popup.message.Text.Contains("wrong", StringComparison.Ordinal));
            away.Type(popup.passphraseInput, OTHER_PASSPHRASE);
            away.Click(popup.enterButton);
            away.Do(() => away.LoggingIn);
            Assert.Equal(ada, away.Player.GetPlayFabId());
        }

        // No file may contain a passphrase or the token: no log, no setting and no database.
        string token = signIns["home"].AccessToken!;
        foreach (string file in Directory.GetFiles(Path.GetDirectoryName(Server.PlayerFolder)!, "*", SearchOption.AllDirectories))
        {
            using var stream = new FileStream(file, FileMode.Open, FileAccess.Read, FileShare.ReadWrite | FileShare.Delete);
            string content = new StreamReader(stream, Encoding.Latin1).ReadToEnd();
            foreach (string secret in new[] { PASSPHRASE, OTHER_PASSPHRASE, token })
                Assert.False(content.Contains(secret, StringComparison.Ordinal), $"{file} holds a secret");
        }
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void OfferACopyOfADamagedIslandAlsoAwayFromHome(bool wasThere)
    {
        string ada;
        using (Installation home = OpenDevice("home"))
            ada = Join(home, "Ada");
        if (wasThere)
        {
            using Installation away = OpenDevice("away");
            SignIn(away, "Ada", PASSPHRASE);
        }

        Server.Stop();
        using (var database = new SqliteConnection($"Data Source={Path.Combine(Server.PlayerFolder, "..", "furrowmint.db")};Pooling=False"))
        {
            database.Open();
            using SqliteCommand damage = database.CreateCommand();
            damage.CommandText = $"UPDATE documents SET json = '{{' WHERE player = '{ada}'";
            Assert.NotEqual(0, damage.ExecuteNonQuery());
        }

        Server.Start();
        using Installation again = OpenDevice("away");
        again.ExpectsErrors = true;
        if (wasThere)
            again.Start();
        else
            again.Click(Ask(again, "Ada", PASSPHRASE).enterButton);
        again.RunUntil(() => again.Host.Scenes.FindByName("damagedProgressPopup") is { IsActiveInScene: true });
        again.Run(0.5f);
        again.Click(again.Host.Scenes.FindByName("damagedProgressPopup")!.Get<PopUp>()!.actionButton!);
        again.Do(() => again.LoggingIn);
        Assert.Equal(ada, again.Player.GetPlayFabId());
    }

    [Fact]
    public void KeepASignInForEachServer()
    {
        string folder = Path.Combine(Server.PlayerFolder, "home");
        using (Installation home = OpenDevice("home"))
            Join(home, "Ada");
        string token = signIns["home"].AccessToken!;

        using (AccountSignIn elsewhere = Open("http://127.0.0.1:1"))
        {
            Assert.Null(elsewhere.AccessToken);
            elsewhere.LogOut();
        }

        using (AccountSignIn back = Open(Server.Address.AbsoluteUri))
            Assert.Equal(token, back.AccessToken);

        // Earlier versions have stored a single token, without the server. The first server that is opened takes it over.
        new EncryptedStore(folder, Fail).Write("account_token", "an old one");
        using (AccountSignIn next = Open("http://127.0.0.1:2"))
            Assert.Equal("an old one", next.AccessToken);
        using AccountSignIn later = Open("http://127.0.0.1:3");
        Assert.Null(later.AccessToken);

        AccountSignIn Open(string server) => new(new Uri(server), "", "", new EncryptedStore(folder, Fail));
        static void Fail(string what, Exception? error) => Assert.Fail($"{what} {error}");
    }

    private Installation OpenDevice(string name)
    {
        string device;
        using (Installation first = Open(name))
            device = DeviceInfoProvider.GetDeviceIdentifier(first.Host.Preferences);

        // Each start opens the stored sign-in anew.
        var store = new EncryptedStore(Path.Combine(Server.PlayerFolder, name), (what, error) => Assert.Fail($"{what} {error}"));
        signIns[name] = new AccountSignIn(Server.Address, Server.Key, device, store);
        return Open(name, new PlatformServices { SocialLogin = signIns[name], ProtectedStore = store });
    }

    private static string Join(Installation game, string name)
    {
        AccountPopup popup = Ask(game, name, PASSPHRASE);
        game.Click(popup.joinButton!);
        game.Do(() => game.LoggingIn);
        return game.Player.GetPlayFabId();
    }

    private static void SignIn(Installation game, string name, string passphrase)
    {
        AccountPopup popup = Ask(game, name, passphrase);
        game.Click(popup.enterButton);
        game.Do(() => game.LoggingIn);
    }

    private static AccountPopup Ask(Installation game, string name, string passphrase)
    {
        game.Start();
        game.AcceptPolicy();
        game.Click(game.Login.login.FacebookButton);
        return Fill(game, name, passphrase);
    }

    private static void JoinInVainAndEnterAsAda(Installation game, string refusal)
    {
        AccountPopup popup = Fill(game, "Ben", PASSPHRASE);
        game.Click(popup.joinButton!);
        game.RunUntil(() => popup.message.Text.Contains(refusal, StringComparison.Ordinal));
        game.Type(popup.nameInput!, "Ada");
        game.Click(popup.enterButton);
        game.Do(() => game.LoggingIn);
    }

    private static AccountPopup Fill(Installation game, string name, string passphrase)
    {
        AccountPopup popup = See(game);
        game.Type(popup.nameInput!, name);
        game.Type(popup.passphraseInput, passphrase);
        return popup;
    }

    private static AccountPopup See(Installation game)
    {
        game.RunUntil(() => game.Host.Scenes.Find<AccountPopup>() is { SceneObject.IsActiveInScene: true });
        game.Run(0.5f);
        return game.Host.Scenes.Find<AccountPopup>()!;
    }

    /// <summary>Deletes the account as the script of the web page does.</summary>
    private void Delete(string pass)
    {
        using var web = new HttpClient(new SocketsHttpHandler { UseProxy = false }) { BaseAddress = Server.Address };
        using HttpResponseMessage answer = Task.Run(() => web.PostAsJsonAsync("/deletion", new { pass })).GetAwaiter().GetResult();
        Assert.True(answer.IsSuccessStatusCode);
    }
}
