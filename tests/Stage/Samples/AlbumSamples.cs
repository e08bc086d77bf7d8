/*
 * Fills the popups about cards, sets and trades with made-up cards from SampleAlbum. Most methods
 * start an asynchronous rendering and return without waiting for it, so a view may still be
 * changing afterwards. Popups whose opening is animated go through Closed first, and the two entry
 * popups share Fan.
 */
using Kestrane.Ombrix;

namespace Kestrane.Stage;

internal static class AlbumSamples
{
    /// <summary>
    /// Names and faces belong together by index, so both arrays must have the same length and
    /// order.
    /// </summary>
    private static readonly string[] friends = ["Ada", "Bo", "Clementine", "Dov", "Elif", "Finn", "Greta", "Hugo"];
    private static readonly string[] faces = ["fox", "bear", "cat", "panda", "koala", "frog", "tiger", "rabbit"];

    /// <summary>
    /// The pack holds five entries: one card with a count of 3, the same card twice with a count of
    /// 2, and two new ones. This shows repeated and new cards side by side. The sign matches the
    /// last card, 9 of set 6.
    /// </summary>
    [Sample("packPopup")]
    public static void FillPack(ChestRewardPopup popup) => Closed(popup).Render("pack_2", new Dictionary<string, object?>
    {
        ["card_list"] = new List<Dictionary<string, object?>>
        {
            SampleAlbum.Card(1, 2, count: 3), SampleAlbum.Card(3, 3, count: 2), SampleAlbum.Card(3, 3, count: 2),
            SampleAlbum.Card(7, 7, isNew: true), SampleAlbum.Card(6, 9, isNew: true),
        },
        ["sign"] = "Cards/card_6_9",
    }, 140, []).Forget("Filling a sample");

    [Sample("collectingCard")]
    public static void FillCard(CollectionCardPopup popup) => Closed(popup).Render(SampleAlbum.Card(8, 8), null, 140).Forget("Filling a sample");

    [Sample("collectingCardTrading")]
    public static void FillSentCard(CollectionCardPopup popup) =>
        Closed(popup).Render(SampleAlbum.Card(6, 6, count: 2), null, 140).Forget("Filling a sample");

    [Sample("pass_entry")]
    public static void FillNewAlbum(PopUp popup) => Fan(popup, firstSet: 7, lastSet: 9);

    [Sample("midchase_entry_popup")]
    public static void FillChase(MidChaseEntryPopup popup) => Fan(popup, firstSet: 9, lastSet: 10);

    /// <summary>
    /// Two popups share this method, one for each attribute.
    /// </summary>
    [Sample("setComplete"), Sample("setCompleteITrading")]
    public static void FillSet(SetCompletePopup popup) => Closed(popup).Render(SampleAlbum.Set(6, 9)).Forget("Filling a sample");

    [Sample("albumComplete")]
    public static void FillAlbum(AlbumCompletePopup popup) =>
        popup.Render(
            new Dictionary<string, object?> { ["CN"] = 36_000L, ["ST"] = 120L, ["GM"] = 60L },
            null, false, null, [], "Album complete!", null).Forget("Filling a sample");

    /// <summary>
    /// The player owns none of this card, and the count check is overridden.
    /// </summary>
    [Sample("cardConfirmPopup")]
    public static void FillChoice(CardChooseConfirmPopup popup) => popup.Render(SampleAlbum.Card(6, 9, count: 0), overrideCountCheck: true);

    [Sample("cardtooltipPopup")]
    public static void FillTooltip(CardPopup popup) => popup.Render(SampleAlbum.Card(5, 8)).Forget("Filling a sample");

    [Sample("tradingConfirmCardSelectedPopup")]
    public static void FillTrade(TradingConfirmPopup popup)
    {
        // The popup has two overloads of Render: the first takes the state of the trade, the
        // second the card.
        popup.Render(TradeValidationState.CardNormal, isTradableByType: true);
        popup.Render(SampleAlbum.Card(2, 7, count: 3), overrideCountCheck: false);
    }

    [Sample("inboxConfirmCardSelectedPopup")]
    public static void FillGift(TradingConfirmPopup popup)
    {
        // Unlike the trade above, this card has a count of 0, which goes with the NoCard state,
        // and the collect view is shown before the card is rendered.
        popup.Render(TradeValidationState.NoCard, isTradableByType: true);
        popup.ShowCollect();
        popup.Render(SampleAlbum.Card(2, 8, count: 0), overrideCountCheck: false);
    }

    /// <summary>
    /// Experience falls by 40 with each friend, from 360 for the first to 80 for the eighth. The
    /// first two are unavailable, so that both kinds of row appear.
    /// </summary>
    [Sample("tradingPopup")]
    public static void FillFriends(PopUp popup) => popup.SceneObject.GetAllBelow<TradingItemContainer>()[0].Render(new TradingItemContainerData(
        [.. friends.Select((name, index) => new Dictionary<string, object?>
        {
            ["id"] = name, ["name"] = name, ["avatar"] = faces[index], ["xp"] = 40 * (9 - index), ["isAvailable"] = index > 1,
        })], "send", 1, 4, 5, false));

    [Sample("jokerChoosePopup")]
    public static void FillJoker(JokerCardPopup popup)
    {
        // The second argument falls as the set number rises, from 8 for set 1 to 0 for set 9. The
        // third card of the last set is then marked as being in the post, which must happen before
        // the routine reads the sets.
        List<Dictionary<string, object?>> sets = [.. Enumerable.Range(1, 9).Select(set => SampleAlbum.Set(set, 9 - set))];
        ((List<Dictionary<string, object?>>)sets[^1]["cards"]!)[2][CardItem.IS_IN_POST] = true;
        popup.StartRoutine(popup.RenderRoutine(sets));
    }

    /// <summary>
    /// Lays out all nine cards of each set, with both ends included: sets 7 to 9 give 27 cards, and
    /// sets 9 to 10 give 18.
    /// </summary>
    private static void Fan(PopUp popup, int firstSet, int lastSet) => popup.SceneObject.GetAllBelow<CardFan>()[0]
        .Show(Enumerable.Range(firstSet, lastSet - firstSet + 1)
            .SelectMany(set => Enumerable.Range(1, 9).Select(card => SampleAlbum.Card(set, card))))
        .Forget("Filling a sample");

    /// <summary>Hides the popup, because views that are animated when they open must be filled before.</summary>
    private static T Closed<T>(T popup) where T : PopUp
    {
        popup.Hide();
        return popup;
    }
}
