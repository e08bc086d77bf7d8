using Kestrane.Ombrix;
using Kestrane.Platform;
using Kestrane.Rules;
using Kestrane.Server;
using Kestrane.Stage;
using Kestrane.Tests.Account;
using Kestrane.Tests.Backend;

namespace Kestrane.Tests.Social;

/// <summary>Two games on one server, one of which is started by the other player's link.</summary>
public sealed class InvitationsShould : IDisposable
{
    private const string LINK = "furrowmint://invite/";

    private readonly StartedServer server = new(HeadlessGame.Today);
    private readonly WebPages mails = new();
    private readonly Villager ada;
    private Villager? ben;

    public InvitationsShould() => ada = new Villager(server, "Ada", platform: new PlatformServices { Links = mails });

    public void Dispose()
    {
        ada.Dispose();
        ben?.Dispose();
        server.Dispose();
    }

    [Fact]
    public void LeadFromACopiedLinkToAFriendAndHisGift()
    {
        var invitations = ada.OpenFromMenu<InvitePopup>("Invite");
        ada.Game.Click(invitations.generalInviteButton);
        ada.Game.Click(ada.See<AreYouSurePopup>().confirmButton);
        ada.Game.RunUntil(() => mails.Opened.Count == 1);
        string mail = Uri.UnescapeDataString(Assert.Single(mails.Opened).Query.Split("&body=")[1]);
        Assert.Equal(ada.Game.Host.Input.Paste(), mail.ReplaceLineEndings("\n"));
        ben = new Villager(server, "Ben", link: mail);
        Assert.Equal(["loginPopup"], ben.Greetings);
        ada.Close();

        var question = ben.See<AvatarWithButtonPopup>();
        Assert.Equal("Ada", question.playerName.Text);
        Answer(ben, question, "accept");
        ben.Game.RunUntil(() => ben.Friends.Any());
        Assert.Equal([ada.Id], ben.Friends);

        ada.ComeBack();
        Assert.Equal(["inviteApprovedPopup"], ada.Greetings);
        ada.Close();

        server.Change(ben.Id, player => player.Level = 5);
        long steps = Steps();
        ada.ComeBack();
        Assert.Equal(["inviteRewardPopup", "invitePopup"], ada.Greetings);
        Assert.All(ada.Game.Events, report => Assert.NotEqual("", report.GetValueOrDefault("source")));
        Assert.Equal((steps + 50, steps + 50), (Steps(), ada.Game.Player.GetSteps()));
        ada.Close();
        ada.ComeBack();
        Assert.Empty(ada.Greetings);
    }

    /// <summary>Whichever popup is open when the game is closed, the gift comes once.</summary>
    [Theory]
    [InlineData("inviteRewardPopup")]
    [InlineData("invitePopup")]
    public void BringTheirGiftOnceHoweverTheGameEnds(string lastSeen)
    {
        ben = new Villager(server, "Ben", link: LinkOf(server, ada));
        ada.Close();
        server.Change(ben.Id, player => player.Level = 5);
        long steps = Steps();

        ada.ComeBack(until: lastSeen);
        ada.Close();
        ada.ComeBack();
        Assert.Equal(steps + 50, Steps());
        Assert.Equal(steps + 50, ada.Game.Player.GetSteps());
    }

    [Fact]
    public void BringAllTheirGiftsAtOnce()
    {
        using Villager cleo = new(server, "Cleo", link: LinkOf(server, ada));
        ben = new Villager(server, "Ben", link: LinkOf(server, ada));
        ada.Close();
        foreach (Villager friend in (Villager[])[ben, cleo])
            server.Change(friend.Id, player => player.Level = 5);

        ada.ComeBack();
        Assert.Equal(["inviteRewardPopup", "invitePopup", "inviteRewardPopup", "invitePopup"], ada.Greetings);
        Assert.Equal((Steps(), server.Look(ada.Id, player => player.Balances["GM"])), (ada.Game.Player.GetSteps(), ada.Game.Player.GetGems()));
    }

    /// <summary>The round's grand prize is paid in addition to the gift for the fifth friend, in the game as on the server.</summary>
    [Fact]
    public void EndARoundWithTheGrandPrize()
    {
        ben = new Villager(server, "Ben", link: LinkOf(server, ada));
        ada.Close();
        server.Change(ben.Id, player => player.Level = 5);
        server.Change(ada.Id, player => player.Write("invite_progress", new InviteProgress(Counter: 4, Rounds: 0)));
        long steps = Steps();

        ada.ComeBack();
        Assert.Equal(steps + 150 + 100, Steps());
        Assert.Equal((Steps(), 50 + 100), (ada.Game.Player.GetSteps(), ada.Game.Player.GetGems()));

        // The next round continues the count.
        Assert.Equal(5, ada.OpenFromMenu<InvitePopup>("Invite").bar.AmountCounter.Value);
    }

    /// <summary>Content chooses the length of a round, its prize, and its look.</summary>
    [Fact]
    public void BringACharacterInALongRound()
    {
        string gifts = string.Join(',', Enumerable.Range(1, 12).Select(place => $$"""
            { "id": "invite_reward_{{place}}", "class": "InviteReward", "name": "Friend",
              {{(place == 1 ? "\"contains\": [\"lion\"]" : "\"grants\": { \"ST\": 5 }")}},
              "data": { "Challenges": [{ "typeId": "player_invite_progress", "value": "{{place}}", "bucket": 0 }] } }
            """));
        using StartedServer other = new(HeadlessGame.Today, setContent: new()
        {
            ["invites/invites"] = """{ "size": 12, "images": [{ "id": "popup_image", "image_address": "cake" }] }""",
            ["invites/catalog"] = $$"""{ "items": [{{gifts}}] }""",
        });
        using Villager eve = new(other, "Eve"), dan = new(other, "Dan", link: LinkOf(other, eve));
        eve.Close();
        other.Change(dan.Id, player => player.Level = 5);
        other.Change(eve.Id, player => player.Level = 15);

        eve.ComeBack(until: "invitePopup");
        var popup = eve.See<InvitePopup>();
        Assert.Equal("12 friends", popup.roundText.Text);
        Assert.Equal(10, popup.rewardItems.Count(gift => gift.SceneObject.IsActiveInScene));
        Assert.Equal(["Character"], popup.rewardItems[0].prizePanel!.Items
            .Where(kind => kind.AllItems.Any(item => item.SceneObject.IsActiveInScene)).Select(kind => kind.id));
        Assert.Contains(popup.SceneObject.GetAllBelow<Image>(), image => image.Picture == eve.Game.Host.Assets.GetPicture("cake"));

        eve.Game.RunUntil(() => eve.Game.Find<Router>().menuTabs.GetCurrentTab()?.id == "characters");
        Assert.True(other.Look(eve.Id, player => OwnedCharacters.Has(player, "lion")));
    }

    [Fact]
    public void WorkAgainOnceTheServerAnswers()
    {
        const string READING = "/v2/rpc/GetInviteData", SENDING = "/v2/rpc/GenerateInviteLink";
        var network = new FaultyNetwork { RefusedPath = READING };
        using var game = new PlayedBoard(wrapTransport: network.Wrap, expectsErrors: true);
        MainMenu menu = game.Find<MainMenu>();
        OpenInvitations();
        game.RunUntil(() => game.Router.popUps.FindShown<TextPopup>() != null);
        game.RunUntil(() => game.Router.popUps.OpenPopups.Count == 0);

        network.RefusedPath = SENDING;
        OpenInvitations();
        game.RunUntil(() => game.Router.popUps.FindShown<InvitePopup>() is { rewardItems.Count: > 0 });
        game.Run(1f);
        game.Click(game.Router.popUps.FindShown<InvitePopup>()!.generalInviteButton);
        game.RunUntil(() => game.Router.popUps.FindShown<TextPopup>() != null);

        void OpenInvitations()
        {
            if (menu.menuButton.GetState() == 0)
                game.Click(menu.menuButton);
            game.Run(1f);
            game.Click(menu.panel.myButtons.Find(button => button.id == "Invite")!);
        }
    }

    [Theory]
    [InlineData("""{ "player_invite_progress": { "counter": "2", "bucket": "1" } }""")]
    [InlineData("""{ "player_invite_progress": { "counter": 2, "bucket": 1 } }""")]
    [InlineData("""  "{ \"player_invite_progress\": { \"counter\": 2, \"bucket\": 1 } }"  """)]
    public void BeReadInEachFormThatTheServerSends(string rewards) => Assert.Equal(
        new Tolvik.InviteData.Counter(2, "1"),
        Tolvik.Json.Read<Tolvik.InviteData>($$"""{ "invite_rewards": {{rewards}} }""")!.invite_rewards!.player_invite_progress);

    /// <summary>The invitation opens by itself after the rankings, but only once a day, also after a restart.</summary>
    [Fact]
    public void OpenByThemselvesAfterTheRankings()
    {
        ada.Close();
        server.Change(ada.Id, player => player.Level = 15);
        ada.ComeBack();
        Assert.True(ada.Game.Find<Router>().Find<Sticker>("inviteBadge")!.SceneObject.IsActive);

        ada.ClosePopup(ada.OpenFromMenu<LeaderboardPopUp>("Leaderboard"));
        ada.ClosePopup(ada.See<InvitePopup>());
        ada.Close();
        ada.ComeBack();
        ada.ClosePopup(ada.OpenFromMenu<LeaderboardPopUp>("Leaderboard"));
        ada.Game.Run(3f);
        Assert.Empty(ada.PopUps.OpenPopups);
    }

    /// <summary>Many players double-click everything.</summary>
    [Fact]
    public void ExplainThemselvesAfterADoubleClick()
    {
        var invitations = ada.OpenFromMenu<InvitePopup>("Invite");
        Label rule = invitations.SceneObject.GetAllBelow<Label>().Single(label => label.Text.StartsWith("A busy friend", StringComparison.Ordinal));
        ada.Game.Click(invitations.infoButton);
        ada.Game.Run(0.2f);
        ada.Game.Tap();
        Assert.True(rule.SceneObject.IsActiveInScene);

        ada.Game.Run(0.6f);
        ada.Game.Tap();
        Assert.False(rule.SceneObject.IsActiveInScene);
    }

    /// <summary>The link is remembered until the player has answered it.</summary>
    [Fact]
    public void WaitWhenTheGameIsClosed()
    {
        ben = new Villager(server, "Ben", link: LinkOf(server, ada));
        ben.See<AvatarWithButtonPopup>();
        ben.Close();

        ben.ComeBack();
        Answer(ben, ben.See<AvatarWithButtonPopup>(), "decline");
        ben.Close();
        ben.ComeBack();
        ben.Game.Run(5f);
        Assert.Empty(ben.PopUps.OpenPopups);
        Assert.Empty(ben.Friends);
    }

    /// <summary>An existing player who follows a link only sends a friend request.</summary>
    [Fact]
    public void SendAFriendRequestForAnExistingPlayer()
    {
        ben = new Villager(server, "Ben");
        ben.Close();
        server.Change(ben.Id, player => player.Level = 3);
        ben.ComeBack(LINK + ada.Id);
        Answer(ben, ben.See<AvatarWithButtonPopup>(), "accept");
        Assert.Empty(ben.Friends);
        Assert.True(server.Look(ada.Id, player => server.Get<Friendships>().HasAsked(player, ben.Id)));
    }

    /// <summary>The player's own link, which also holds a secret.</summary>
    private static string LinkOf(StartedServer server, Villager player)
    {
        const string PROOF = "0123456789abcdef";
        server.Change(player.Id, record => record.Write("invite_proof", PROOF));
        return $"{LINK}{player.Id}?proof={PROOF}";
    }

    private static void Answer(Villager player, AvatarWithButtonPopup question, string answer)
    {
        player.Game.Click(question.buttons.Find(button => button.id == answer)!.clickButton!);
        player.Game.RunUntil(() => !question.SceneObject.IsActive);
    }

    private long Steps() => server.Look(ada.Id, player => player.Balances["ST"]);
}
