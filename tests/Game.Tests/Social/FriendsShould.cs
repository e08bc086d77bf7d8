using Kestrane.Ombrix;
using Kestrane.Server;
using Kestrane.Stage;
using Kestrane.Tarnhold;
using Kestrane.Tests.Backend;
using Card = Kestrane.Tolvik.Card;
using CardsCollection = Kestrane.Tolvik.CardsCollection;

namespace Kestrane.Tests.Social;

/// <summary>Two games on one server, each on a device of its own.</summary>
public sealed class FriendsShould : IDisposable
{
    /// <summary>Otherwise, new players couldn't be raided.</summary>
    private readonly StartedServer server = new(HeadlessGame.Today, setContent: new() { ["peace"] = """{ "fromLevel": 1, "firstHours": 0 }""" });
    private readonly Villager ada, ben;

    public FriendsShould() => (ada, ben) = (new Villager(server, "Ada"), new Villager(server, "<b>Ben"));

    public void Dispose()
    {
        ada.Dispose();
        ben.Dispose();
        server.Dispose();
    }

    /// <summary>Each of the two can act while the other one's game is closed.</summary>
    [Fact]
    public void AskAcceptRaidAndLeaveEachOther()
    {
        ben.Close();
        Ask(ada, ben);
        ada.Close();
        foreach (string id in (string[])[ada.Id, ben.Id])
        {
            server.Change(id, player => player.Write(
                "island", "island_1", new Dictionary<string, Building> { ["island_1_item_1"] = new(DateTimeOffset.UnixEpoch, IsBuilt: true) }));
        }

        ben.ComeBack();
        Assert.True(ben.Game.Find<MainMenu>().badge.IsShown);
        AnswerFirstLetter(ben, "accept");
        Assert.Equal([ada.Id], ben.Friends);

        ada.ComeBack();
        Assert.Equal([ben.Id], ada.Friends);
        var list = ada.OpenFromMenu<FriendSuggestionsPopup>("Friends");
        FriendTabItem row = FindRow(list, ben.Id);
        Assert.Equal((Label.Escape("<b>Ben"), "Active Now"), (row.headerText!.Text, row.subText!.Text));
        Assert.True(row.newBadges[0].IsShown);
        ben.Close();
        ada.Game.RunUntil(() => row.subText!.Text == "Active 1 minute ago");
        ben.ComeBack();
        ada.Game.RunUntil(() => row.subText!.Text == "Active Now");

        Raid(ada, ben);
        var news = ben.OpenFromMenu<Ombrix.News>("News");
        Assert.Equal(
            ["took 1.2K coins from you", "is your friend now"], from line in news.items where line.SceneObject.IsActive select line.message.Text);
        ben.Game.Click(news.items[0].revenge);
        Assert.Equal(ada.Id, ben.Game.Find<GameManager>().Managers!.Features.Get<Revenge>().OpponentId);

        ada.Game.Click(row.avatarButton);
        var card = ada.See<SocialAvatarWithButtonPopup>();
        ada.Game.Click(card.raidButton);
        ada.Game.RunUntil(() => ada.Features.Get<Revenge>().OpponentId == ben.Id);

        // The promise outlasts a restart.
        ada.Close();
        ada.ComeBack();
        Assert.Equal(ben.Id, ada.Features.Get<Revenge>().OpponentId);
        list = ada.OpenFromMenu<FriendSuggestionsPopup>("Friends");
        row = FindRow(list, ben.Id);
        Leave(ada, row, isSure: true);
        ben.Game.RunUntil(() => !ben.Friends.Any());
        Assert.Empty(ada.Friends);
    }

    /// <summary>Neighbours are marked as such among the players, and a button of the empty inbox leads to them.</summary>
    [Fact]
    public void BeFoundFromAnEmptyInbox()
    {
        ben.Close();
        var letters = ada.OpenFromMenu<InboxPopup>("Inbox");
        ada.Game.Click(letters.findFriends);
        var list = ada.See<FriendSuggestionsPopup>();
        ada.Game.RunUntil(() => list.friendSuggestionItemContainer.SceneObject.GetAllBelow<FriendTabItem>()
            .Any(row => row.SceneObject.IsActiveInScene));
        Assert.Equal([list], ada.PopUps.OpenPopups);
        Assert.Equal("Lives in the game", FindRow(list, server.Get<Neighbours>().All.First(IsSeen).Id).subText!.Text);
        Assert.NotEqual("Lives in the game", FindRow(list, ben.Id).subText!.Text);

        bool IsSeen(Neighbour neighbour) =>
            list.SceneObject.GetAllBelow<FriendTabItem>().Any(row => row.SceneObject.IsActiveInScene && row.Id == neighbour.Id);
    }

    /// <summary>One of the players found lies where the button was.</summary>
    [Theory]
    [InlineData(0.2f, false)]
    [InlineData(0.6f, true)]
    public void BeFoundByADoubleClickThatMeansNoneOfThem(float pause, bool isMeant)
    {
        ben.Close();
        var list = ada.OpenFromMenu<FriendSuggestionsPopup>("Friends");
        ada.Game.Click(list.waysToSuggestions.OfType<Button>().Single());
        ada.Game.Run(pause);
        ada.Game.Tap();
        ada.Game.Run(1f);
        Assert.Equal(isMeant, ada.PopUps.FindShown<AvatarPopup>() != null);
    }

    /// <summary>The second of two taps comes when somebody else has taken the row.</summary>
    [Fact]
    public void NotBeAskedByTapsThatWereMeantForOthers()
    {
        ben.Close();
        var list = ada.OpenFromMenu<FriendSuggestionsPopup>("Friends");
        ada.Game.Click(list.tabs.GetTab("suggestions")!);
        ada.Game.Run(0.7f);
        FriendTabItem row = list.friendSuggestionItemContainer.SceneObject.GetAllBelow<FriendTabItem>().First(row => row.SceneObject.IsActiveInScene);
        Button add = row.buttons.Find(button => button.id == "invite")!.clickButton!;
        string asked = row.Id!;
        ada.Game.Click(add);
        ada.Game.Run(0.3f);
        ada.Game.Tap();
        ada.Game.Run(1.5f);
        Assert.Equal(asked, row.Id);
        Assert.Equal([list], ada.PopUps.OpenPopups);

        ada.Game.RunUntil(() => row.Id != asked);
        ada.Game.Tap();
        ada.Game.Run(0.3f);
        ada.Game.Tap();
        Assert.True(add.SceneObject.IsActiveInScene);
        Assert.Equal([list], ada.PopUps.OpenPopups);

        ada.Game.Run(0.5f);
        string next = row.Id!;
        ada.Game.Tap();
        Assert.False(add.SceneObject.IsActiveInScene);

        // Until the server has answered, the game still writes to its folder, which is deleted now.
        ada.Game.RunUntil(() => row.Id != next);
    }

    /// <summary>After a failed call, either the server has accepted the request or it is still in the inbox.</summary>
    [Theory]
    [InlineData("accept")]
    [InlineData("dismiss")]
    public void LoseNoRequestWhenTheGameClosesDuringTheAnswer(string answer)
    {
        Ask(ada, ben);
        var letters = ben.OpenFromMenu<InboxPopup>("Inbox");
        ben.Game.RunUntil(() => HasLetter(letters));
        ben.Game.Click(FindLetter(letters).buttons[0].clickButton!);
        var question = ben.See<AvatarWithButtonPopup>();
        ben.Game.Click(question.buttons.Find(button => button.id == answer)!.clickButton!);
        ben.Close();

        ben.ComeBack();
        letters = ben.OpenFromMenu<InboxPopup>("Inbox");
        bool isWaiting = HasLetter(letters);
        ben.ClosePopup(letters);
        if (isWaiting)
            AnswerFirstLetter(ben, answer);
        bool areFriends = answer == "accept";
        Assert.Equal(areFriends, server.Look(ben.Id, record => server.Get<Friendships>().AreFriends(record, ada.Id)));
        Assert.Equal(areFriends, server.Look(ada.Id, record => server.Get<Friendships>().AreFriends(record, ben.Id)));
    }

    /// <summary>The second request accepts the first one, which disappears from the inbox.</summary>
    [Fact]
    public void BecomeFriendsWhenBothAsk()
    {
        Ask(ada, ben);
        Ask(ben, ada);
        ben.Game.RunUntil(() => ben.Friends.Contains(ada.Id));
        ada.Game.RunUntil(() => ada.Friends.Contains(ben.Id));
        ben.Game.RunUntil(() => ben.Features.Get<InboxManager>().CountEntriesOfType("friendship_request", includeSeenEntries: true) == 0);
    }

    [Fact]
    public void AskAgainAfterARefusal()
    {
        Ask(ada, ben);
        AnswerFirstLetter(ben, "dismiss");
        Ask(ada, ben);
        AnswerFirstLetter(ben, "accept");
        ada.Game.RunUntil(() => ada.Friends.Contains(ben.Id));
    }

    /// <summary>The shop uses the same popup for its questions. Confirming a purchase later must not end the friendship.</summary>
    [Fact]
    public void StayWhereTheQuestionWhetherToPartIsCancelled()
    {
        Ask(ada, ben);
        AnswerFirstLetter(ben, "accept");
        ada.Game.RunUntil(() => ada.Friends.Any());
        FriendTabItem row = FindRow(ada.OpenFromMenu<FriendSuggestionsPopup>("Friends"), ben.Id);
        Leave(ada, row, isSure: false);

        var question = (ConfirmationItemPopUp)ada.Game.Await(ada.PopUps.FindAsync("confirmationItemPopUp"))!;
        question.OnConfirmed.Raise();
        ada.Game.RunUntilIdle();
        Assert.Equal([ben.Id], ada.Friends);
    }

    /// <summary>A player who has paid gets the coins back, even if the game is closed before they arrive.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void SellTheLastLossBackOnce(bool endsInBetween)
    {
        Raid(ada, ben);
        var news = ben.OpenFromMenu<Ombrix.News>("News");
        ben.Game.RunUntil(() => news.buyBack.SceneObject.IsActiveInScene);
        ben.Game.Click(news.buyBack.button);
        if (endsInBetween)
        {
            ben.Game.RunUntil(() => Look(player => player.Balances["GM"]) == 49);
            ben.Close();
            ben.ComeBack();
        }

        ben.Game.RunUntil(() => ben.Game.Player.GetCoins() == 24_000 && Look(player => player.Balances["CN"]) == 24_000);
        news = ben.OpenFromMenu<Ombrix.News>("News");
        ben.Game.RunUntil(() => news.items[0].SceneObject.IsActive);
        Assert.False(news.buyBack.SceneObject.IsActiveInScene);

        T Look<T>(Func<PlayerSession, T> look) => server.Look(ben.Id, look);
    }

    [Fact]
    public void OfferToWinALossBackForAnAdvert()
    {
        using StartedServer other = new(HeadlessGame.Today, setContent: new()
        {
            ["news/store"] = """
                [{ "id": "steal_recover_promotion", "type": "pack", "is_ad": true, "price": { "GM": 0 }, "prize_bundle": { "bundle_id": "" } }]
                """,
        });
        using Villager eve = new(other, "Eve");
        other.Change(eve.Id, player =>
        {
            player.Balances["CN"] = 24_000;
            other.Get<Hardships>().Rob(player, new Raider("neighbour_02", "Otto", "", IsPlayer: false), HeadlessGame.Today.GetUtcNow());
        });
        var news = eve.OpenFromMenu<Ombrix.News>("News");
        eve.Game.RunUntil(() => news.buyBack.SceneObject.IsActiveInScene);
        Assert.Matches("^(Postcard|No post yet)$", news.buyBack.price.Text);
    }

    [Fact]
    public void HearAtOnceThatAFriendNeedsACard()
    {
        ben.Close();
        server.Change(ben.Id, player => player.Level = 6);
        ben.ComeBack();
        server.Change(ben.Id, player => server.Get<TradeInbox>().Deliver(player, Kestrane.Server.CardTrades.SEND, ada.Id, FindCard().Id));
        ben.Game.RunUntil(() => ben.Features.Get<InboxManager>().CountEntriesOfType("trading", includeSeenEntries: false) == 1);
        Assert.True(ben.Game.Find<MainMenu>().badge.IsShown);
    }

    /// <summary>Only one of the two games runs at a time, and is closed right after its part of the trade.</summary>
    [Fact]
    public void SwapACard()
    {
        foreach (Villager player in (Villager[])[ada, ben])
        {
            player.Close();
            server.Change(player.Id, record => record.Level = 6);
        }

        server.Change(ada.Id, player => server.Get<Friendships>().Befriend(player, player.Players.Find(ben.Id)!));
        ada.ComeBack();
        Card wanted = Cards(ada).Cards.First(card => card.Count == 0 && ada.Features.Get<Tarnhold.CardTrades>().IsAskValid(card));
        ada.Game.Await(wanted.RequestAndSaveTrade(ada.Game.Player.friendsInfo[ben.Id]));
        ada.Close();

        server.Change(ben.Id, player => player.Write(
            OwnedItem.FEATURE, wanted.ItemId, new OwnedItem(wanted.ItemId, wanted.ItemId, "SeasonalCard", wanted.ItemId) { RemainingUses = 2 }));
        ben.ComeBack();
        AnswerTrade(ben, popup =>
        {
            Assert.False(popup.cancelButton.SceneObject.IsActiveInScene);
            return popup.confirmButton;
        });
        ben.Game.RunUntil(() => Cards(ben).GetCardById(wanted.ItemId).Count == 1
            && ben.PopUps.OpenPopups.Any(popup => popup.id == "cardSentMessage"));
        ben.Close();

        ada.ComeBack();
        AnswerTrade(ada, popup => popup.collectButton);
        ada.Game.RunUntil(() => Cards(ada).GetCardById(wanted.ItemId).Count == 1);

        static CardsCollection Cards(Villager player) => player.Features.Get<CardsCollection>();
    }

    [Fact]
    public void SayThatACardCantGoToSomebodyWhoIsNoLongerAFriend()
    {
        ben.Close();
        Kestrane.Server.Card card = FindCard();
        server.Change(ben.Id, player =>
        {
            player.Level = 6;
            CardCopies.Set(player, card, 2);
            server.Get<TradeInbox>().Deliver(player, Kestrane.Server.CardTrades.SEND, ada.Id, card.Id);
        });
        ben.ComeBack();
        AnswerTrade(ben, popup => popup.confirmButton);
        ben.Game.RunUntil(() => ben.PopUps.OpenPopups.Any(popup => popup.id == CardKeptLayout.ID));
    }

    /// <summary>The news of it is deleted with all that has come before the start.</summary>
    [Fact]
    public void KnowOfAFriendshipThatBeginsDuringTheStart()
    {
        string id;
        using (var first = new StartedGame(server))
        {
            first.Start();
            first.RunToBoard();
            id = first.Player.GetPlayFabId();
        }

        int asked = 0;
        var network = new FaultyNetwork
        {
            WaitsFor = request =>
            {
                if (request.RequestUri!.AbsolutePath == "/v2/notification" && Interlocked.Increment(ref asked) == 1)
                    server.Change(id, player => server.Get<Friendships>().Befriend(player, player.Players.Find(ada.Id)!));
                return Task.CompletedTask;
            }
        };
        using var game = new StartedGame(server);
        game.Config.WrapTransport = network.Wrap;
        game.Start();
        game.RunToBoard();
        game.Run(2f);
        Assert.Contains(ada.Id, game.Player.friendsInfo.Keys);
    }

    /// <summary>Each season has cards of its own.</summary>
    private Kestrane.Server.Card FindCard() =>
        server.Get<CardBook>().AlbumOf(server.Get<EventCalendar>().SeasonOf(HeadlessGame.Today.GetUtcNow())).First().Cards[0];

    private static void AnswerTrade(Villager player, Func<TradingConfirmPopup, Button> findAnswer)
    {
        var letters = player.OpenFromMenu<InboxPopup>("Inbox");
        InboxTradingItem? letter = null;
        player.Game.RunUntil(() =>
            (letter = letters.SceneObject.GetAllBelow<InboxTradingItem>().FirstOrDefault(row => row.SceneObject.IsActiveInScene)) != null);
        player.Game.Click(letter!.buttons.Find(button => button.SceneObject.IsActiveInScene)!.clickButton!);
        player.Game.Click(findAnswer(player.See<TradingConfirmPopup>()));
    }

    private static void Ask(Villager asking, Villager asked)
    {
        var list = asking.OpenFromMenu<FriendSuggestionsPopup>("Friends");
        asking.Game.Click(list.tabs.GetTab("suggestions")!);
        asking.Game.Run(0.5f);
        FriendTabItem row = FindRow(list, asked.Id);
        asking.Game.Click(row.buttons.Find(button => button.id == "invite")!.clickButton!);
        Assert.DoesNotContain(row.buttons, button => button.SceneObject.IsActiveInScene);
        asking.Game.RunUntil(() => !list.friendSuggestionItemContainer.SceneObject.GetAllBelow<FriendTabItem>().Any(other => other.Id == asked.Id));
        asking.ClosePopup(list);
    }

    private static void AnswerFirstLetter(Villager player, string answer)
    {
        var letters = player.OpenFromMenu<InboxPopup>("Inbox");
        player.Game.RunUntil(() => HasLetter(letters));
        player.Game.Click(FindLetter(letters).buttons[0].clickButton!);
        var question = player.See<AvatarWithButtonPopup>();
        player.Game.Click(question.buttons.Find(button => button.id == answer)!.clickButton!);
        player.Game.RunUntil(() => !question.SceneObject.IsActive);
        player.Game.Run(0.5f);
        Assert.Equal(answer == "accept", player.PopUps.OpenPopups.Any(popup => popup.id == "newFriendMessage"));
        Assert.Equal(0, letters.items.SceneObject.GetAllBelow<InboxTabItem>().Count(letter => letter.SceneObject.IsActiveInScene));
        player.ClosePopup(letters);
    }

    private static bool HasLetter(InboxPopup letters) =>
        letters.SceneObject.GetAllBelow<InboxInviteItem>().Any(letter => letter.SceneObject.IsActiveInScene);

    private static InboxInviteItem FindLetter(InboxPopup letters) =>
        letters.SceneObject.GetAllBelow<InboxInviteItem>().First(letter => letter.SceneObject.IsActiveInScene);

    private static FriendTabItem FindRow(FriendSuggestionsPopup list, string id) =>
        list.SceneObject.GetAllBelow<FriendTabItem>().First(row => row.SceneObject.IsActiveInScene && row.Id == id);

    private void Raid(Villager raider, Villager victim) => server.Change(victim.Id, player =>
    {
        player.Balances["CN"] = 24_000;
        server.Get<Hardships>().Rob(player, new Raider(raider.Id, "Ada", "", IsPlayer: true), HeadlessGame.Today.GetUtcNow());
    });

    private static void Leave(Villager player, FriendTabItem friend, bool isSure)
    {
        player.Game.Click(friend.avatarButton);
        var card = player.See<SocialAvatarWithButtonPopup>();
        Assert.Single(player.PopUps.OpenPopups.OfType<AvatarPopup>());
        player.Game.Click(card.button);
        var question = player.See<ConfirmationItemPopUp>();
        player.Game.Click(isSure ? question.finalFinishButton : question.closeFinishNowButton);
        player.Game.RunUntil(() => !question.SceneObject.IsActive);
        player.Game.Run(0.5f);
    }
}
