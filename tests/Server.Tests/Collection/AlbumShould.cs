using System.Text.Json;
using Kestrane.Rules;
using Kestrane.Tolvik;

namespace Kestrane.Server.Tests;

public sealed class AlbumShould : IAsyncLifetime
{
    /// <summary>A date on which the album's chase runs.</summary>
    private static readonly DateTimeOffset chaseDay = new(2027, 1, 21, 12, 0, 0, TimeSpan.Zero);

    private RunningServer server = null!;
    private TestPlayer player = null!;

    public async ValueTask InitializeAsync()
    {
        server = await RunningServer.Start(isForDevelopers: true);
        server.Clock.SetUtcNow(chaseDay);
        player = await Collector("device");
    }

    public ValueTask DisposeAsync() => server.DisposeAsync();

    /// <summary>A repeated request opens one pack, also under another transaction id.</summary>
    [Fact]
    public async Task OpenEachPackOnce()
    {
        await player.Refused("GrantCardPack", Pack("pack_2", "first"));
        await Win("pack_2");

        string[][] answers = await Task.WhenAll(Enumerable.Range(0, 5).Select(_ => player.Call<string[]>("GrantCardPack", Pack("pack_2", "second"))));

        Assert.All(answers, cards => Assert.Equal(answers[0], cards));
        Assert.Equal(5, answers[0].Length);
        Assert.Equal(5, (await Copies(player)).Values.Sum());
        await player.Refused("GrantCardPack", Pack("pack_2", "third"));

        // A pack that the content has lost since.
        await server.Change(player, record => record.Write("pack_tickets", "pack_9", 1));
        Assert.Equal(400, (await player.Refused("GrantCardPack", Pack("pack_9", "fourth"))).Status);
    }

    /// <summary>The server's own album has one set less, and is played while the other one lacks a comma.</summary>
    [Fact]
    public async Task KeepAllCardsOverAMistakeInItsFile()
    {
        const string SETS = "\"sets\": [", HARBOUR = """
            { "name": "Harbour", "rarities": [1, 1, 1, 1, 1, 1, 1, 1, 1, 1], "cards": ["A", "B", "C", "D", "E", "F", "G", "H", "I", "J"] },
            """;
        await server.DisposeAsync();
        server = await RunningServer.Start(isForDevelopers: true, hasOwnContent: true);
        server.Clock.SetUtcNow(new DateTimeOffset(2026, 2, 10, 13, 0, 0, TimeSpan.Zero));
        string file = Path.Combine(server.Folder, "content/album/cards.json"), album = File.ReadAllText(file).Replace(SETS, SETS + HARBOUR);
        await server.RestartAfter(() => File.WriteAllText(file, album));
        player = await Collector("device");
        await player.Call("CheatsFillAlbums");
        Neighbour friend = server.Get<Neighbours>().All.First();
        await server.Change(player, record =>
        {
            string card = server.Get<Album>().SetsOf(record).First().Cards[^1].Id;
            server.Get<Friendships>().Befriend(record, friend);
            server.Get<TradeInbox>().Deliver(record, CardTrades.COLLECT, friend.Id, card);
            record.Write("card_thanks", card, new NeighbourCards.Gift(friend.Id, server.Clock.GetUtcNow(), card));
        });
        Dictionary<string, int> cards = await Copies(player);

        foreach (string written in (string[])[album.Replace("\"chaseSets\": 2,", "\"chaseSets\": 2"), album])
        {
            await server.RestartAfter(() => File.WriteAllText(file, written));
            player = await server.LogIn("device");
            await Events(player);
            await player.Call("GetCollection");
            await player.Call("GetInboxItems");
        }

        Assert.Equal(cards, await Copies(player));
        Assert.Equal(2, await server.Look(
            player, record => server.Get<TradeInbox>().Read(record).Values.Count(entry => entry.Action == CardTrades.COLLECT)));
    }

    /// <summary>Players read the odds on the page cards.html, to which the album links.</summary>
    [Fact]
    public async Task DrawCardsWithTheOddsOnTheirPage()
    {
        Content content = server.Get<Content>();
        string page = await server.Http.GetStringAsync("pages/cards.html", TestContext.Current.CancellationToken);
        CardsFile rules = content.Get<CardsFile>("cards");
        Assert.All(rules.Odds, rarity => Assert.Matches(
            FormattableString.Invariant($"<td>{rarity.Key} stars?</td><td>{rarity.Value}%</td><td>{rules.ChaseOdds[rarity.Key]}%</td>"), page));
        Assert.Contains($"<td>Small pack</td><td>{rules.Packs["pack_1"]}</td><td>at least in 1 of {rules.DullPacks["pack_1"] + 1} packs</td>", page);
        Assert.Contains($"<td>{rules.Packs["pack_3"]}</td><td>in each pack</td>", page);
        Assert.Matches(
            $"{rules.NewCards} of 100 are surely new.* {rules.ChaseCards} of 100 cards belong.*<p>{rules.Jokers}% of all cards are jokers", page);
    }

    /// <summary>A player who lacks only the rarest card must not open packs without a new card for ever.</summary>
    [Theory]
    [InlineData("pack_1", 5)]
    [InlineData("pack_3", 1)]
    public async Task HoldANewCardInTheFifthPackAtTheLatestAndInEachLargeOne(string pack, int packs)
    {
        Card[] cards = await server.Look(player, record => server.Get<KnownCards>().Sets(record).SelectMany(set => set.Cards).ToArray());
        Card rarest = cards.Last(card => card is { Rarity: 5, IsOfChase: false });
        await Give([.. cards.Where(card => card != rarest), server.Get<CardBook>().Joker]);
        for (int opened = 0; opened < packs; opened++)
        {
            await Win(pack);
            await player.Call("GrantCardPack", Pack(pack, $"{opened}"));
        }

        Assert.Contains(rarest.Id, await Copies(player));
    }

    /// <summary>The game was closed before the packs were opened.</summary>
    [Fact]
    public async Task LeavePacksToThePlayerUntilTheNextStart()
    {
        await Win("pack_3");
        await Win("pack_3");
        await Win("pack_1");
        player = await server.LogIn("device");

        var waiting = await player.Call<List<WaitingPrize>>("GetWaitingPrizes");
        Assert.Equal(["pack_1", "pack_3", "pack_3"], waiting.Select(pack => pack.Prize.bundle_id).Order());
        Assert.Empty(await Copies(player));
    }

    /// <summary>A turn that is reported with no step left still counts, because the game has shown it already.</summary>
    [Theory]
    [InlineData(0, 0)]
    [InlineData(5, 1)]
    public async Task BringCardsOnlyForStepsOnPillars(int steps, int copies)
    {
        Card card = await FirstCard(player);
        await server.Change(player, record =>
        {
            record.Balances["ST"] = steps;
            record.Write("outcomes", "usual", new OutcomeQueue([card.BundleId], []));
        });
        await player.Call("ProcessTurn", new { transaction_id = "turn", bet = 1, collectables = new[] { new { itemId = card.BundleId } } });
        Assert.Equal(copies, (await Copies(player)).Values.Sum());
    }

    [Fact]
    public async Task PayForTheWholeAlbumOnceEachTime()
    {
        Card[] cards = [.. await server.Look(player, record => server.Get<Album>().SetsOf(record).SelectMany(set => set.Cards).ToArray())];
        Dictionary<string, long> before = await Bank();
        await Give(cards[..^1]);
        Dictionary<string, long> almost = await Bank();
        await player.Refused("ReCompleteAlbum");
        await Give(cards[^1]);
        Dictionary<string, long> full = await Bank();

        // Stars are paid by rarity. Coins are paid for the last set, for the end of the bar and for the album.
        Assert.Equal(cards.Sum(card => card.Rarity), full["XP"] - before["XP"]);
        Assert.Equal(PartsOfIsland(25, 15, 150), full["CN"] - almost["CN"]);
        Assert.Equal(before["BS"], full["BS"]);

        await player.Call("ReCompleteAlbum");
        await player.Refused("ReCompleteAlbum");
        Assert.Empty(await Copies(player));
        Assert.Equal(1, (await Events(player))["SeasonalAlbums"].GetProperty("album_completion_count").GetInt32());
    }

    /// <summary>The coins of prizes that are given in thousandths of the price of the player's island.</summary>
    private long PartsOfIsland(params long[] prizes) =>
        prizes.Sum(prize => PrizeScaling.Scale(server.Get<Prizes>().Multipliers, Prizes.BY_ISLAND, 14, "CN", prize));

    /// <summary>The last card may belong to the album or to the chase, and players don't choose which.</summary>
    [Theory]
    [InlineData(true, false)]
    [InlineData(false, true)]
    [InlineData(true, true)]
    public async Task PayTheSameWhetherTheChaseIsCompleteBeforeItOrAfter(bool isAlbumFirst, bool isChaseFirst)
    {
        Card[] cards = await server.Look(player, record => server.Get<Album>().SetsOf(record).SelectMany(set => set.Cards).ToArray());
        Card[] ofChase = await server.Look(player, record => server.Get<Chase>().SetsOf(record).SelectMany(set => set.Cards).ToArray());
        await Give([.. cards[..^1], .. ofChase[..^1]]);
        Dictionary<string, long> almost = await Bank();
        Card[] last = [cards[^1], ofChase[^1]];
        if (isAlbumFirst && isChaseFirst)
            await server.Change(player, record => server.Get<CardGains>().Give(record, last));
        else
            await Give(isAlbumFirst ? last : [.. last.Reverse()]);

        // Two sets, the end of the bar, and the album, to whose prize the chase adds half as much again.
        Assert.Equal(PartsOfIsland(25, 40, 15, 225), (await Bank())["CN"] - almost["CN"]);
    }

    [Fact]
    public async Task LetOnlyAJokerBecomeACardOfTheAlbum()
    {
        Card card = await FirstCard(player);
        await player.Refused("UseJoker", Joker(card.Id, "none"));
        await Win("joker_card_bundle");
        Card ofChase = await server.Look(player, record => server.Get<Chase>().SetsOf(record).First().Cards[0]);
        foreach (string wanted in (string[])["card_1_1", "joker_card", ofChase.Id])
            await player.Refused("UseJoker", Joker(wanted, wanted));

        await Task.WhenAll(player.Call("UseJoker", Joker(card.Id, "once")), player.Call("UseJoker", Joker(card.Id, "once")));
        Assert.Equal(new Dictionary<string, int> { [card.Id] = 1 }, await Copies(player));
        await player.Refused("UseJoker", Joker(card.Id, "again"));
    }

    /// <summary>A gift that is sent or taken several times still moves a single card.</summary>
    [Fact]
    public async Task MoveACardOnceBetweenFriends()
    {
        TestPlayer friend = await Collector("friend"), stranger = await Collector("stranger");
        await server.Change(player, record => server.Get<Friendships>().Befriend(record, record.Players.Find(friend.Id)!));
        Card card = await FirstCard(player);
        await Give(card);
        await player.Refused("SendAlbumCard", Trade(card, friend));
        await Give(card);
        await player.Refused("SendAlbumCard", Trade(card, stranger));

        await Task.WhenAll(Enumerable.Range(0, 4).Select(_ => player.TryCall("SendAlbumCard", Trade(card, friend))));
        Assert.Equal(1, (await Copies(player))[card.Id]);

        await stranger.Refused("CollectAlbumCard", Gift(card, "stolen"));
        await Task.WhenAll(Enumerable.Range(0, 4).Select(press => friend.TryCall("CollectAlbumCard", Gift(card, $"press {press}"))));
        Assert.Equal(new Dictionary<string, int> { [card.Id] = 1 }, await Copies(friend));
    }

    [Fact]
    public async Task GiveAFriendWhoAsksAgainAnotherCard()
    {
        TestPlayer friend = await Collector("friend");
        await server.Change(player, record => server.Get<Friendships>().Befriend(record, record.Players.Find(friend.Id)!));
        Card card = await FirstCard(player);
        await Give(card, card, card);
        for (int gifts = 1; gifts <= 2; gifts++)
        {
            await friend.Call("RequestAlbumCard", Trade(card, player));
            await player.Call("SendAlbumCard", Trade(card, friend));
            await player.Refused("SendAlbumCard", Trade(card, friend));
            await friend.Call("CollectAlbumCard", Gift(card, $"gift {gifts}"));
            Assert.Equal(gifts, (await Copies(friend))[card.Id]);
        }
    }

    [Fact]
    public async Task KeepAFriendsRequestWhateverOthersAskFor()
    {
        Card card = await FirstCard(player);
        string[] friends = [.. server.Get<Neighbours>().All.Take(2).Select(neighbour => neighbour.Id)];
        await server.Change(player, record =>
        {
            for (int request = 0; request < 60; request++)
                server.Get<TradeInbox>().Deliver(record, CardTrades.SEND, friends[request == 0 ? 0 : 1], card.Id);
        });
        Dictionary<string, TradeEntry> entries = await server.Look(player, server.Get<CardTrades>().Entries);
        Assert.Equal((50, 1), (entries.Count, entries.Values.Count(entry => entry.Sender == friends[0])));
    }

    /// <summary>The neighbour answers soon, but gives the next card only a day later.</summary>
    [Fact]
    public async Task GetACardFromANeighbourWhoWasAsked()
    {
        Neighbour neighbour = server.Get<Neighbours>().All.First();
        await server.Change(player, record => server.Get<Friendships>().Befriend(record, neighbour));
        Card card = await FirstCard(player), next = await server.Look(player, record => server.Get<Album>().SetsOf(record).First().Cards[1]);
        await player.Call("RequestAlbumCard", Request(card));
        await player.Refused("RequestAlbumCard", Request(card));
        Assert.Empty(await server.Look(player, server.Get<CardTrades>().Entries));

        server.Clock.Advance(TimeSpan.FromMinutes(6));
        TradeEntry gift = Assert.Single(await server.Look(player, server.Get<CardTrades>().Entries)).Value;
        Assert.Equal(("collect", neighbour.Id, card.Id), (gift.Action, gift.Sender, gift.CardId));
        await player.Call("CollectAlbumCard", new { card_id = card.Id, sender_user_id = neighbour.Id, transaction_id = "taken" });
        Assert.Equal(1, (await Copies(player))[card.Id]);

        await player.Call("RequestAlbumCard", Request(next));
        server.Clock.Advance(TimeSpan.FromMinutes(6));
        Assert.Empty(await server.Look(player, server.Get<CardTrades>().Entries));
        server.Clock.Advance(TimeSpan.FromDays(1));
        Assert.Equal(next.Id, Assert.Single(await server.Look(player, server.Get<CardTrades>().Entries)).Value.CardId);

        object Request(Card wanted) => new { set_id = wanted.SetId, card_id = wanted.Id, receiver_user_id = neighbour.Id };
    }

    /// <summary>The neighbour sends a missing card in return a day later.</summary>
    [Fact]
    public async Task GetAMissingCardForOneThatANeighbourNeeded()
    {
        Neighbour neighbour = server.Get<Neighbours>().All.First();
        await server.Change(player, record => server.Get<Friendships>().Befriend(record, neighbour));
        Card card = await FirstCard(player);
        await Give(card, card, card);
        server.Clock.Advance(TimeSpan.FromDays(1));
        player = await server.LogIn("device");
        Assert.Equal("send", Assert.Single(await server.Look(player, server.Get<CardTrades>().Entries)).Value.Action);
        await player.Call("SendAlbumCard", new { set_id = card.SetId, card_id = card.Id, receiver_user_id = neighbour.Id });
        Assert.Empty(await server.Look(player, server.Get<CardTrades>().Entries));

        server.Clock.Advance(TimeSpan.FromDays(1));
        TradeEntry gift = Assert.Single(await server.Look(player, server.Get<CardTrades>().Entries)).Value;
        Assert.Equal(("collect", neighbour.Id), (gift.Action, gift.Sender));
        Assert.NotEqual(card.Id, gift.CardId);
    }

    /// <summary>The server would refuse a second request.</summary>
    [Fact]
    public async Task BeAskedForACardOnceByEachNeighbour()
    {
        Neighbour neighbour = server.Get<Neighbours>().All.First();
        Card card = await FirstCard(player);
        await server.Change(player, record =>
        {
            server.Get<Friendships>().Befriend(record, neighbour);
            CardCopies.Set(record, card, 9);
        });
        for (int day = 0; day < 3; day++)
        {
            server.Clock.Advance(TimeSpan.FromDays(1));
            await server.Change(player, record => server.Get<NeighbourCards>().OnLogin(record, new Dictionary<string, string>()));
            if (day == 1)
                await player.Call("SendAlbumCard", new { set_id = card.SetId, card_id = card.Id, receiver_user_id = neighbour.Id });
            Assert.Equal(
                day == 0 ? 1 : 0, (await server.Look(player, server.Get<CardTrades>().Entries)).Count(entry => entry.Value.Action == "send"));
        }
    }

    /// <summary>The game can't show a card that the server hasn't sent with the album.</summary>
    [Fact]
    public async Task PutOnlyKnownCardsOnPillars()
    {
        TestPlayer other = await server.LogIn();
        await server.Change(other, record => record.Level = 14);
        await Events(other);
        Assert.Empty(await OnPillars(other));
        await other.Call("GetCollection");

        string[] known = await OnPillars(other);
        JsonElement metadata = await other.Call<JsonElement>("GetStaticMetadata");
        Assert.Equal(9 * 9 + 2 * 9, known.Length);
        Assert.Empty(known.Except(metadata.GetProperty("catalog").EnumerateArray().Select(item => item.GetProperty("ItemId").GetString()!)));

        server.Clock.Advance(TimeSpan.FromDays(84));
        Assert.Empty(await OnPillars(other));
    }

    [Fact]
    public async Task FillItselfForDevelopers()
    {
        await player.Call("CheatsFillAlbums");
        await player.Call("CheatsFillMidchase");
        Assert.Equal(11 * 9, (await Copies(player)).Count);

        TestPlayer newcomer = await server.LogIn("an empty device");
        await server.Change(newcomer, record => record.Level = 14);
        await newcomer.Call("CheatsFillMidchase");
        Assert.Equal(2 * 9, (await Copies(newcomer)).Count);
    }

    private async Task<TestPlayer> Collector(string device)
    {
        TestPlayer collector = await server.LogIn(device);
        await server.Change(collector, record => record.Level = 14);
        await Events(collector);
        await collector.Call("GetCollection");
        return collector;
    }

    private static Task<Dictionary<string, JsonElement>> Events(TestPlayer player) => player.Pull(["SeasonalAlbums", "MidChase"], "AppLoad");

    private Task<string[]> OnPillars(TestPlayer player) => server.Look(player, record => server.Get<BoardCards>().OnPillars(record).Keys.ToArray());

    private Task<Card> FirstCard(TestPlayer player) => server.Look(player, record => server.Get<Album>().SetsOf(record).First().Cards[0]);

    private Task Give(params Card[] cards) => server.Change(player, record =>
    {
        foreach (Card card in cards)
            server.Get<CardGains>().Give(record, card);
    });

    private Task Win(string item) => server.Change(player, record => server.Get<Prizes>().Give(record, item));

    private Task<Dictionary<string, int>> Copies(TestPlayer player) => server.Look(player, CardCopies.All);

    private Task<Dictionary<string, long>> Bank() => player.Call<Dictionary<string, long>>("GetPlayerVirtualCurrency");

    private static object Pack(string id, string transaction) => new { pack_id = id, transaction_id = transaction };

    private static object Joker(string card, string transaction) =>
        new { selected_card_id = card, joker_card_item_id = "joker_card", transaction_id = transaction };

    private static object Trade(Card card, TestPlayer friend) => new { set_id = card.SetId, card_id = card.Id, receiver_user_id = friend.Id };

    private object Gift(Card card, string transaction) => new { card_id = card.Id, sender_user_id = player.Id, transaction_id = transaction };
}
