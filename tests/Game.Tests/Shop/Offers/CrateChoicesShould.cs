using Kestrane.Ombrix;
using Kestrane.Stage;
using Kestrane.Tarnhold;
using Kestrane.Tests.Backend;

namespace Kestrane.Tests.Shop.Offers;

/// <summary>
/// The content of these offers combines pieces in its own ways: without an order, as a choice, all at once, or for several currencies.
/// </summary>
public sealed class CrateChoicesShould
{
    [Fact]
    public void BeginWithTheUnsoldPiecesWhenTheyAreOpenedAgain()
    {
        using PlayedBoard game = Start([.. Enumerable.Range(1, 6).Select(i => Piece(i))]);
        MultiOfferPopup offer = Open(game);
        Take(game, offer, "piece_2");
        Take(game, offer, "piece_1");
        Assert.Equal(["piece_3", "piece_4", "piece_5"], Seen(offer));

        game.Click(offer.close!);
        game.Run(2f);
        offer = Open(game);
        Assert.Equal(["piece_3", "piece_4", "piece_5"], Seen(offer));
        foreach (int i in (int[])[4, 3, 5, 6])
            Take(game, offer, $"piece_{i}");

        AssertOver(game);
        Assert.Equal(
            ["1", "3"], game.Events.Where(sent => sent["event"] == "offer_popup_opened").Select(sent => sent["multi_offer_item_section_id"]));
        Assert.Equal(["x_button", "purchase"], game.Events.Where(sent => sent["event"] == "offer_popup_closed").Select(sent => sent["action_taken"]));
    }

    /// <summary>
    /// Each of the first two pieces opens another piece, which comes last. The player can buy only one of the two, which may bring nothing else.
    /// </summary>
    [Theory]
    [InlineData(PRIZE)]
    [InlineData(""" "free_text": "This way" """)]
    public void LeadToTheirEndAlsoWhereOneOfTwoIsChosen(string prize)
    {
        using PlayedBoard game = Start(
            Piece(1, """ "is_blocker": true, "choice_group": "A", "unblock_items": [5] """).Replace(PRIZE, prize),
            Piece(2, """ "is_blocker": true, "choice_group": "A", "unblock_items": [6] """).Replace(PRIZE, prize),
            Piece(3), Piece(4), Piece(5), Piece(6));
        MultiOfferPopup offer = Open(game);
        Take(game, offer, "piece_2");
        game.Click(offer.close!);
        game.Run(2f);
        offer = Open(game);
        Assert.Equal(["piece_3", "piece_4", "piece_6"], Seen(offer));
        foreach (int i in (int[])[6, 3, 4])
            Take(game, offer, $"piece_{i}");

        AssertOver(game);
    }

    /// <summary>The grand prize is given although the player hasn't bought every piece, and has reached the limit of purchases.</summary>
    [Theory]
    [InlineData(""" "is_blocker": true, "choice_group": "A" """, 1)]
    [InlineData(""" "is_limited_purchase_amount": true, "purchase_limit": 2 """, 2)]
    public void LeadToTheGrandPrize(string more, int count)
    {
        using PlayedBoard game = Start(
            Piece(1, more), Piece(2, more), Piece(3, """ "is_grand_prize": true, "is_limited_purchase_amount": true, "purchase_limit": 2 """));
        long steps = game.Player.GetSteps();
        MultiOfferPopup offer = Open(game);
        for (int i = 1; i <= count; i++)
            Take(game, offer, $"piece_{i}");

        AssertOver(game);
        Assert.Equal(steps + 3 * (count + 1), game.Player.GetSteps());
    }

    /// <summary>Only one of the two pieces can be bought, so after that the offer is over.</summary>
    [Fact]
    public void MakeWayForTheNextOfferAtTheirLimit()
    {
        const string FIRST = """ "chain_id": "ways", "chain_index": 0, "is_limited_purchase_amount": true, "purchase_limit": 1 """;
        using PlayedBoard game = Start(
            Piece(1, FIRST), Piece(2, FIRST), Piece(3, """ "chain_id": "ways", "chain_index": 1 """).Replace("\"pieces\"", "\"more\""));
        MultiOfferPopup offer = Open(game);
        Take(game, offer, "piece_1");
        game.Click(offer.close!);
        game.Run(2f);

        Take(game, Open(game), "piece_3");
        AssertOver(game);
    }

    /// <summary>The content may name a popup that only a later version of the game has.</summary>
    [Fact]
    public void OpenInTheUsualPopupWhereTheirOwnIsUnknown()
    {
        using PlayedBoard game = Start([Piece(1)], "marblesPopup", _ => { }, isMistaken: true);
        Take(game, Open(game), "piece_1");
        AssertOver(game);
    }

    /// <summary>The connection is lost between the purchase of the last piece and the grand prize.</summary>
    [Fact]
    public void GiveTheGrandPrizeWhenTheyAreOpenedAgain()
    {
        var network = new FaultyNetwork();
        using PlayedBoard game = Start([Piece(1), Piece(2, """ "is_grand_prize": true """)], "cratesPopup", _ => { }, network);
        MultiOfferPopup offer = Open(game);
        int purchases = 0;
        network.Answer = request => request.RequestUri!.AbsolutePath.Contains("PurchaseWithVC") && Interlocked.Increment(ref purchases) > 1
            ? FaultyNetwork.Reply(System.Net.HttpStatusCode.NotFound, """{"code":5,"message":"Not here","number":5}""") : null;
        game.ExpectsErrors = true;
        Take(game, offer, "piece_1");
        game.Click(offer.close!);
        game.Run(2f);

        network.Answer = _ => null;
        Open(game);
        AssertOver(game);
    }

    [Fact]
    public void BeBoughtAllAtOnce()
    {
        using PlayedBoard game = Start(
            Piece(1, """ "is_sequential": true, "price": { "GM": 5 } """), Piece(2, """ "is_sequential": true, "price": { "GM": 5 } """),
            Piece(3, """ "price": { "GM": 8 } """).Replace("piece_3", "piece_ba"));
        MultiOfferPopup offer = Open(game);
        long gems = game.Player.GetGems();
        game.Click(offer.buyAllButton!.clickButton!);
        game.Run(0.5f);
        game.Click(game.Router.popUps.FindShown<ConfirmationItemPopUp>()!.finalFinishButton);

        AssertOver(game);
        Assert.Equal(gems - 8, game.Player.GetGems());
    }

    /// <summary>The last piece is locked until the one before it is taken, until the one that opens it is taken, or for good.</summary>
    [Theory]
    [InlineData(""" "is_sequential": true """, false, "First the one before it!")]
    [InlineData(""" "is_blocker": true, "unblock_items": [2] """, false, "Another crate has the key!")]
    [InlineData(""" "is_limited_purchase_amount": true, "purchase_limit": 1 """, true, "You have taken all that you may.")]
    [InlineData(""" "is_limited_purchase_amount": true, "purchase_limit": 1 """, true, "You have taken all that you may.", "tokenCratesPopup")]
    public void SayWhyTheyAreLocked(string rule, bool takesFirst, string expected, string popup = "cratesPopup")
    {
        using PlayedBoard game = Start(
            [Piece(1, rule), Piece(2, rule.Contains("unblock") ? """ "is_sequential": false """ : rule)], popup, _ => { });
        MultiOfferPopup offer = Open(game);
        if (takesFirst)
            Take(game, offer, "piece_1");
        game.Click(Find(offer, "piece_2").lockButton!);
        game.Run(0.5f);
        Assert.Contains(offer.SceneObject.GetAllBelow<Label>(), label => label.SceneObject.IsActiveInScene && label.Text == expected);
    }

    /// <summary>The player has enough stars for one piece, and no paws.</summary>
    [Fact]
    public void SayWhichCurrencyIsMissing()
    {
        using PlayedBoard game = Start(
            [
                Piece(1, """ "show_counter": true, "price": { "BS": 10 }, "is_limited_purchase_amount": true, "purchase_limit": 2 """),
                Piece(2, """ "show_counter": true, "price": { "AT": 10 }, "is_limited_purchase_amount": true, "purchase_limit": 2 """),
                Piece(3, """ "show_counter": true, "price": { "BS": 10 }, "is_limited_purchase_amount": true, "purchase_limit": 2 """),
            ], popup: "tokenCratesPopup", player => player.Balances["BS"] = 15);
        MultiOfferPopup offer = Open(game);
        Assert.Equal(["0", "15"], offer.balances!.SceneObject.GetAllBelow<Counter>()
            .Where(counter => counter.SceneObject.IsActiveInScene).Select(counter => $"{counter.Value}").Order());
        Assert.Equal([false, true, false], offer.storeMultiOfferItems.Where(piece => piece.SceneObject.IsActive).Select(piece => piece.IsLocked));

        string missing = "";
        offer.OnInsufficientFunds.Add(code => missing = code);
        game.Click(offer.storeMultiOfferItems[1].lockButton!);
        Assert.Equal("AT", missing);

        Assert.Equal("2/2 left", offer.availability!.Text);
        Take(game, offer, "piece_1");
        Assert.Equal("1/2 left", offer.availability.Text);
        Assert.True(Find(offer, "piece_3").IsLocked);
        game.Click(offer.close!);
        game.Run(2f);
        game.AssertEqualBooks();
    }

    private const string FREE = """ "price": { "GM": 0 }, """,
        PRIZE = """ "prize_bundle": { "virtual_currencies": { "ST": 3 } }, "backup_prize_bundle": { "virtual_currencies": { "ST": 3 } } """;

    private static string Piece(int section, string more = """ "is_sequential": false """) => $$"""
        { "id": "piece_{{section}}", "multi_offer_id": "pieces", "section_id": {{section}}, "is_multi_offer": true,
          "popup_name": "POPUP", "type": "pack",
          "has_badge": true, "badge_on_right": true, "show_timer": true, "limits": { "availability": 1 }, {{more}},
          {{(more.Contains("price") ? "" : FREE)}}
          {{PRIZE}} }
        """;

    private static PlayedBoard Start(params string[] pieces) => Start(pieces, "cratesPopup", _ => { });

    private static PlayedBoard Start(
        string[] pieces, string popup, Action<Server.PlayerSession> prepare, FaultyNetwork? network = null, bool isMistaken = false) => new(
        player =>
        {
            player.Level = 5;
            prepare(player);
        }, at: "2026-01-07T19:00:00Z", wrapTransport: network == null ? null : network.Wrap, expectsErrors: isMistaken,
        content: new() { ["store"] = $"[{string.Join(',', pieces).Replace("POPUP", popup)}]" });

    private static string[] Seen(MultiOfferPopup offer) =>
        [.. offer.storeMultiOfferItems.Where(piece => piece.SceneObject.IsActive).Select(piece => piece.StoreItemId)];

    private static StoreMultiOfferItem Find(MultiOfferPopup offer, string id) =>
        offer.storeMultiOfferItems.Single(piece => piece.SceneObject.IsActive && piece.StoreItemId == id);

    private static void Take(PlayedBoard game, MultiOfferPopup offer, string id)
    {
        StoreMultiOfferItem piece = Find(offer, id);
        Assert.True(piece is { IsLocked: false, IsInteractable: true }, $"{id} can't be taken.");
        game.Click(piece.clickButton!);
        game.Run(1f);
        game.RunUntil(() => !offer.uiBlocker.SceneObject.IsActive, 60f);
        game.Run(0.5f);
    }

    private static MultiOfferPopup Open(PlayedBoard game)
    {
        game.CloseNews();
        game.RunUntil(() => !game.Managers.UiEvents.IsBlocked);
        game.Run(1f);
        game.Click(FindBadge(game)!.clickButton!);
        game.RunUntil(() => game.Router.popUps.OpenPopups is [MultiOfferPopup { SceneObject.IsActive: true }]);
        game.Run(1f);
        return (MultiOfferPopup)game.Router.popUps.OpenPopups[0];
    }

    private static Sticker? FindBadge(PlayedBoard game) =>
        game.Router.Find<StickerContainer>("rightShopPacks")!.GetStickers().Find(sticker => sticker.SceneObject.IsActiveInScene);

    /// <summary>Checks that the offer is over, and that the player can go on.</summary>
    private static void AssertOver(PlayedBoard game)
    {
        game.RunUntil(() => game.Managers.Features.Get<ShopManager>().IsIdle && game.Router.popUps.OpenPopups.Count == 0
            && !game.Managers.UiEvents.IsBlocked, 60f);
        game.Run(2f);
        Assert.Null(FindBadge(game));
        game.AssertEqualBooks();
    }
}
