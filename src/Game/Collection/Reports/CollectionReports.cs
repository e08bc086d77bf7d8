using Kestrane.Ombrix;
using Kestrane.Tolvik;
using Card = Kestrane.Tolvik.Card;

namespace Kestrane.Tarnhold;

/// <summary>Sends analytics events for all new cards, and for other features' events about the album.</summary>
internal sealed class CollectionReports(
    CollectionAnalyticsHelper analytics, CardsCollection cards, SeasonalAlbumsManager albums, MidChaseManager chases, InboxManager inbox,
    MultiOffersManager offers, Catalog catalog, Player player) : IFeature, IDisposable
{
    private const string ENTRY_POPUP = "pass_entry", SEASONAL_OFFER_POPUP = "seasonalOfferPopup";

    private readonly List<Set> followed = [];

    public void Init()
    {
        cards.OnNewSets += Follow;
        cards.OnPackGranted += TellPack;
        chases.OnAllSetsCompleted += TellChaseCompleted;
        inbox.OnInboxDataEvent += TellInbox;
        offers.OnAlbumOffer += TellOffer;
    }

    public void OnSceneLoaded(Router router) => router.popUps.OnPopupOpens += id =>
    {
        if (id == ENTRY_POPUP)
            analytics.SendEvent("new_season_popup_opened");
        else if (id == SEASONAL_OFFER_POPUP)
            analytics.SendEvent("duplicate_system_opened", ("source", "user_opened"));
    };

    public void Dispose()
    {
        cards.OnNewSets -= Follow;
        cards.OnPackGranted -= TellPack;
        chases.OnAllSetsCompleted -= TellChaseCompleted;
        inbox.OnInboxDataEvent -= TellInbox;
        offers.OnAlbumOffer -= TellOffer;
        foreach (Set set in followed)
        {
            set.OnGrantedSet -= TellSet;
            set.Cards.ForEach(card => card.OnGrantedCard -= TellCard);
        }
    }

    private void Follow(IReadOnlyList<Set> sets)
    {
        foreach (Set set in sets)
        {
            followed.Add(set);
            set.OnGrantedSet += TellSet;
            set.Cards.ForEach(card => card.OnGrantedCard += TellCard);
        }
    }

    private void TellSet(Set set, RewardGainSource source) => analytics.SendCardEvent("set_completed", card: null, set, source);

    /// <summary>Jokers that are prizes are reported by the feature that grants them, because it knows more about them.</summary>
    private void TellCard(Card card, RewardGainSource source, string packId)
    {
        if (!card.IsConsumable || packId.Length > 0)
            analytics.SendCardEvent("card_granted", card, cards.GetSetById(card.SetId), source, packId);
    }

    private void TellPack(
        string packId, string offerId, IReadOnlyList<string> found, string source, string analyticsPackId,
        IReadOnlyDictionary<string, long>? itemPrice)
    {
        (string? currency, long price) = itemPrice is { Count: > 0 } ? (itemPrice.First().Key, itemPrice.First().Value) : (null, 0);
        analytics.SendEvent(
            "pack_opened", ("source", source), ("offer_id", offerId), ("count", found.Count), ("card_id", string.Concat(found)),
            ("pack_id", analyticsPackId), ("display_name", packId), ("price", price), ("price_type", currency));
    }

    private void TellChaseCompleted() => analytics.SendOnce("mid_chase_completed", "mid_chase_completed_analytics", isMidChase: true);

    private void TellInbox(string eventName, IReadOnlyDictionary<string, string> details) =>
        analytics.SendEvent(eventName, details.Select(detail => (detail.Key, (object?)detail.Value)));

    private void TellOffer(MultiOfferItem offer, AlbumOfferEvent step)
    {
        if (offer.PopupName != SEASONAL_OFFER_POPUP || albums.Event is not { } album)
            return;

        CatalogItem prize = catalog.GetValidPrize(offer.Bundle, offer.BackupBundle);
        Dictionary<string, object?> prizes = catalog.ResolvePrizesWithGift(prize, album.VcMultipliersId, player.GetLevel());
        analytics.SendEvent(
            OfferEventName(step), ("reward", PrizeManager.CreatePrizeAnalyticsDict(prizes, includeGiftPrizes: true)),
            ("gift_name", prize.ItemId), ("bs_price", offer.VirtualCurrencyPrices.Values.FirstOrDefault()));
    }

    private static string OfferEventName(AlbumOfferEvent step) => step switch
    {
        AlbumOfferEvent.PurchaseClicked => "duplicate_gift_purchase_clicked",
        AlbumOfferEvent.ConfirmPopupOpened => "duplicate_gift_purchase_confirm_popup",
        AlbumOfferEvent.Purchased => "duplicate_gift_purchased",
        _ => "duplicate_gift_purchase_canceled",
    };
}
