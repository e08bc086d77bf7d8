using Kestrane.Ombrix;
using Kestrane.Platform;
using Kestrane.Stage;
using Kestrane.Tarnhold;
using Kestrane.Tests.Backend;

namespace Kestrane.Tests.Account;

public sealed class LoginShould : Devices
{
    [Fact]
    public void AskOnceAndThenLetThePlayerIn()
    {
        string id;
        using (Installation first = Open())
        {
            first.Start();
            Assert.False(first.LoggingIn.IsCompleted);
            first.Enter();
            id = first.Player.GetPlayFabId();
            Assert.False(first.Player.IsInTutorial);
            Assert.True(first.Player.GetCoins() > 0 && first.Player.GetSteps() > 0);
        }

        using Installation second = Open();
        second.Start();
        second.Do(() => second.LoggingIn);
        Assert.Equal(id, second.Player.GetPlayFabId());
    }

    [Fact]
    public void LetTwoInstallationsPlayAsFriends()
    {
        using Installation ada = Open("ada"), ben = Open("ben");
        ada.Enter();
        ben.Enter();
        string adaId = ada.Player.GetPlayFabId(), benId = ben.Player.GetPlayFabId();
        Assert.NotEqual(adaId, benId);

        ada.Do(ada.Player.GetSuggestedFriends);
        Assert.Contains(ada.Do(() => ada.Player.SuggestedFriends(20)), player => player.Id == benId);
        ada.Do(() => ada.Player.SendFriendRequest(benId));
        ben.Do(() => ben.Player.RespondToFriendRequest(adaId, true));
        ada.Do(ada.Player.GetFriendsInfo);
        Assert.True(ben.Player.friendsInfo[adaId].IsOnline);
        Assert.True(ada.Player.friendsInfo[benId].IsOnline);

        ben.Client.Dispose();
        ada.RunUntilTold(() => !ada.Player.friendsInfo[benId].IsOnline);
    }

    [Fact]
    public void OfferFacebookAndBringItsPlayerBackToTheirIsland()
    {
        string id = LinkFacebook("home", "token of Ada");

        // On a new device, one press leads to the same island.
        var facebook = new ScriptedFacebook { NextToken = "token of Ada" };
        using (Installation away = OpenWith(facebook, "away"))
        {
            var invites = new NotedInvites(away.Player);
            away.Invites = invites;
            away.Start();
            away.AcceptPolicy();
            away.Click(away.Login.login.FacebookButton);
            away.Do(() => away.LoggingIn);
            Assert.Equal((id, id), (away.Player.GetPlayFabId(), invites.ReadFor));
        }

        // From the second start on, the game doesn't ask how to log in.
        using Installation again = OpenWith(facebook, "away");
        again.Start();
        again.Do(() => again.LoggingIn);
        Assert.Equal(id, again.Player.GetPlayFabId());
        Assert.Equal(1, facebook.SignIns);
    }

    [Theory]
    [InlineData("/v2/account/authenticate/facebook")]
    [InlineData("/v2/account")]
    public void KeepTheOldAccountWhenConnectingFacebookFails(string failingPath)
    {
        LinkFacebook("home", "token of Ada");
        var network = new FaultyNetwork();
        var facebook = new ScriptedFacebook();
        using Installation ben = OpenWith(facebook, "ben", network);
        ben.Start();
        ben.AcceptPolicy();
        ben.ChooseGuest();
        string id = ben.Player.GetPlayFabId(), serverId = ben.Player.GetNakamaId()!;

        facebook.AccessToken = "token of Ada";
        network.RefusedPath = failingPath;
        Assert.False(ben.Do(ben.Player.TryFacebookLogin));
        network.RefusedPath = null;

        Assert.Equal((id, serverId), (ben.Player.GetPlayFabId(), ben.Player.GetNakamaId()));
        Assert.Equal(id, ben.Do(ben.Player.GetPlayerProfile).PlayerId);
        Assert.Equal(serverId, ben.Do(ben.Client.GetNakamaAccount).User.Id);
    }

    [Fact]
    public void ShowAFriendsInvitationOnceAfterTheLogin()
    {
        AnswerInvitation();
        using Installation again = Open();
        again.Invites = new Invitation();
        again.Start();
        again.Do(() => again.LoggingIn);
        Assert.Empty(again.Host.Scenes.FindAll<LoginPopup>());
    }

    [Fact]
    public void AskGuestsASecondTimeOnlyOnce()
    {
        using (Installation first = OpenWith(new ScriptedFacebook(), "ben"))
        {
            first.Start();
            first.AcceptPolicy();
            first.ChooseGuest();
        }

        using Installation second = OpenWith(new ScriptedFacebook(), "ben");
        second.Start();
        second.Run(0.5f);
        second.Click(second.Login.login.GuestButton);
        second.Do(() => second.LoggingIn);
    }

    private void AnswerInvitation()
    {
        using Installation game = Open();
        game.Invites = new Invitation();
        game.Start();
        game.AcceptPolicy();
        game.RunUntil(() => game.Host.Scenes.FindAll<LoginPopup>().Count > 0);
        game.Run(0.5f);
        var popup = game.Find<LoginPopup>();
        Assert.Equal("Mina", popup.friendName.Text);

        game.Click(popup.panel.GuestButton);
        game.Do(() => game.LoggingIn);
        game.RunUntil(() => !popup.SceneObject.IsActive);
    }

    [Fact]
    public void LetInvitedPlayersLogInWithFacebook()
    {
        using Installation game = OpenWith(new ScriptedFacebook { NextToken = "token of Ada" }, "device");
        game.Invites = new Invitation();
        game.Start();
        game.AcceptPolicy();
        game.RunUntil(() => game.Host.Scenes.FindAll<LoginPopup>().Count > 0);
        game.Run(0.5f);
        var popup = game.Find<LoginPopup>();
        game.Click(popup.panel.FacebookButton);
        game.Do(() => game.LoggingIn);
        game.RunUntil(() => !popup.SceneObject.IsActive);
    }

    [Fact]
    public void LinkFacebookOnBothSidesOrOnNeither()
    {
        var network = new FaultyNetwork { RefusedPath = "/hosted/LinkFacebook" };
        using Installation game = OpenWith(new ScriptedFacebook { AccessToken = "token of Ada" }, "device", network);
        game.Do(() => game.Player.AnonymousLogin("device"));

        Assert.Throws<Tolvik.TolvikException>(() => game.Do(game.Player.TryLinkFacebook));
        game.Do(game.Player.LoadNakamaPlayer);
        Assert.False(game.Player.HasFacebookId());

        network.RefusedPath = null;
        Assert.True(game.Do(game.Player.TryLinkFacebook));
        Assert.True(game.Player.HasFacebookId());
    }

    /// <summary>The Facebook account already has another island. The game must not change to it without the player's consent.</summary>
    [Theory]
    [InlineData(true, FacebookConnection.login)]
    [InlineData(false, FacebookConnection.declined)]
    public void AskBeforeItChangesIslands(bool wantsTo, FacebookConnection expected)
    {
        string adaId = LinkFacebook("home", "token of Ada");
        var facebook = new ScriptedFacebook { NextToken = "token of Ada" };
        using Installation ben = OpenWith(facebook, "ben");
        ben.Start();
        ben.AcceptPolicy();
        ben.ChooseGuest();
        string benId = ben.Player.GetPlayFabId();
        ben.Login.OnSceneLoaded(ben.Login.popups);

        Task<FacebookConnection> connecting = ben.Login.LoginToFacebook(false, true);
        ben.RunUntil(() => ben.Host.Scenes.Find<AreYouSurePopup>() != null);
        ben.Run(0.5f);
        var popup = ben.Find<AreYouSurePopup>();
        ben.Click(wantsTo ? popup.confirmButton : popup.cancelButton);

        Assert.Equal(expected, ben.Do(() => connecting));
        Assert.Equal(wantsTo ? adaId : benId, ben.Player.GetPlayFabId());
        Assert.Equal(wantsTo, facebook.IsLoggedIn);
    }

    private static PlatformServices With(ISocialLogin facebook) => new() { SocialLogin = facebook };

    private Installation OpenWith(ScriptedFacebook facebook, string device, FaultyNetwork? network = null) =>
        Open(device, With(facebook), network == null ? null : network.Wrap);

    private string LinkFacebook(string device, string token)
    {
        var facebook = new ScriptedFacebook { AccessToken = token };
        using Installation game = OpenWith(facebook, device);
        game.Do(() => game.Player.AnonymousLogin(device));
        game.Do(game.Player.LinkFacebook);
        return game.Player.GetPlayFabId();
    }

    /// <summary>Remembers from which players invitations were read.</summary>
    private sealed class NotedInvites(Tolvik.Player player) : IInviteManager
    {
        public string ReadFor { get; private set; } = "";
        public bool DisplayModifiedLoginFlow => false;
        public Tolvik.OtherPlayerInfo? GetInvitingPlayerData => null;

        public Task Init()
        {
            ReadFor = player.GetPlayFabId();
            return Task.CompletedTask;
        }

        public void SendEvent(string eventName, string action_taken, string? friend_id)
        {
        }
    }

    private sealed class Invitation : IInviteManager
    {
        public bool DisplayModifiedLoginFlow => true;
        public Tolvik.OtherPlayerInfo GetInvitingPlayerData { get; } = new() { Id = "mina", Name = "Mina", AvatarStr = "Avatar/fox" };

        public Task Init() => Task.CompletedTask;

        public void SendEvent(string eventName, string action_taken, string? friend_id)
        {
        }
    }
}
