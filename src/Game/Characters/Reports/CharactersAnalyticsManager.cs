using Kestrane.Ombrix;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>Sends the analytics events of the characters' tab and of the animals' challenge, all to the table "character".</summary>
public sealed class CharactersAnalyticsManager(Catalog catalog, MultiOffersManager offers, GameHost host) : IFeature, IDisposable
{
    private const string TRADE_POPUP = "animal_challenge_offer_popup";

    private ICharactersAnalyticsDataHandler? analyticsDataHandler;

    public void OnSceneLoaded(Router router)
    {
        offers.OnAlbumOffer += TellTrade;
        router.popUps.OnPopupOpens += id =>
        {
            if (id == TRADE_POPUP)
                SendTradingSystemOpenedEvent();
        };
    }

    public void Dispose() => offers.OnAlbumOffer -= TellTrade;

    public void Init(ICharactersAnalyticsDataHandler handler) => analyticsDataHandler = handler;

    public CharactersAnalyticsData GetCurrentAnalyticsDataSnapshot() =>
        analyticsDataHandler?.GetCurrentAnalyticsDataSnapshot() ?? throw new InvalidOperationException("The characters aren't loaded yet");

    public void SendEventJoinedEvent() => Send("event_joined", report => report.AddLiveopDictionaryValues().AddFinalReward());

    public void SendWorldOpenEvent(OpenCharacterSelectionSource source) =>
        Send("world_open", report => report.AddLiveopDictionaryValues().AddInventoryStatus().Add("source", source));

    public void SendWorldCloseEvent() => Send("world_close", report => report.AddLiveopDictionaryValues().AddInventoryStatus());

    public void SendLoginStatusEvent() =>
        Send("login_status", report => report.AddLiveopDictionaryValues().AddFinalReward().AddInventoryStatus());

    public void SendNewChallengePopupOpenedEvent() => SendBasicLiveopEvent("new_challenge_popup_opened");
    public void SendTradingSystemOpenedEvent() => SendBasicLiveopEvent("trading_system_opened");
    public void SendChallengeCompletedEvent() => SendBasicLiveopEvent("challenge_completed");
    public void SendCharacterSelectedEvent() => SendBasicLiveopEvent("character_selected");
    public void SendBasicLiveopEvent(string eventName) => Send(eventName, report => report.AddLiveopDictionaryValues());

    /// <param name="itemPrice">By currency; null for a gift.</param>
    public void SendTradingSystemPurchasedEvent(
        CatalogItem reward, string offerId, IReadOnlyDictionary<string, long>? itemPrice, string? vcMultiplierId)
    {
        (string? kind, long price) = Read(itemPrice);
        Send("trading_system_item_purchased", report => report.AddLiveopDictionaryValues().AddReward(reward, "reward", vcMultiplierId)
            .AddPromotionData("PackPromotion", offerId, kind, price).Add("at_amount", price));
    }

    /// <param name="snapshot">The data of an earlier moment; null for the current data.</param>
    public void SendChallengeProgressionEvents(string eventName, CharactersAnalyticsData? snapshot = null) =>
        Send(eventName, report => report.AddLiveopDictionaryValues().AddCharacterChallengeProgressData(), snapshot);

    public void SendChallengeCompletedItemEvent(string eventName, long animalTokensAmount, CharactersAnalyticsData? snapshot = null) =>
        Send(eventName, report => report.AddLiveopDictionaryValues().AddCharacterChallengeProgressData()
            .Add("at_amount", animalTokensAmount), snapshot);

    public void SendTokensCollectedEvent(
        long animalTokensAmount, RewardGainSource rewardGainSource, string? source, IReadOnlyDictionary<string, long>? itemPrice)
    {
        string gainedFrom = Catalog.ConvertEntryPointToString(rewardGainSource);
        (string? kind, long price) = Read(itemPrice);
        Send("tokens_collected", report => report.AddLiveopDictionaryValues().AddCharacterChallengeProgressData()
            .Add("at_amount", animalTokensAmount)
            .AddPromotionData(gainedFrom, gainedFrom == "promotion" ? source : null, kind, price));
    }

    public void SendMilestoneRewardCollectedEvent(string eventName, CatalogItem reward, CharactersAnalyticsData? snapshot = null) =>
        Send(eventName, report => report.AddLiveopDictionaryValues().AddCharacterChallengeProgressData().AddReward(reward, "reward"), snapshot);

    public void SendRewardCollectedEvent(string eventName, CatalogItem reward) =>
        Send(eventName, report => report.AddLiveopDictionaryValues().AddReward(reward, "reward"));

    public void SendCharacterUnlockedEvent(string characterName, FeatureSource source) =>
        Send("character_unlocked", report => report.AddLiveopDictionaryValues()
            .AddPromotionData(source.ToString(), offerId: null, priceType: null, price: 0).Add("character_name", characterName));

    private void TellTrade(MultiOfferItem offer, AlbumOfferEvent step)
    {
        if (offer.PopupName == TRADE_POPUP && step == AlbumOfferEvent.Purchased)
            SendTradingSystemPurchasedEvent(
                catalog.GetValidPrize(offer.Bundle, offer.BackupBundle), offer.ID, offer.VirtualCurrencyPrices, offer.VCMultipliersID);
    }

    private static (string? Kind, long Price) Read(IReadOnlyDictionary<string, long>? itemPrice) =>
        itemPrice is { Count: > 0 } ? (itemPrice.First().Key, itemPrice.First().Value) : (null, 0);

    /// <summary>A failure to put the event together is reported and never thrown.</summary>
    private void Send(string eventName, Func<CharacterEventBuilder, CharacterEventBuilder> add, CharactersAnalyticsData? snapshot = null)
    {
        try
        {
            CharactersAnalyticsData data = snapshot ?? GetCurrentAnalyticsDataSnapshot();
            EventsManager.Instance.SendEvent(add(new CharacterEventBuilder(eventName, data, catalog)).EventData);
        }
        catch (Exception failure)
        {
            host.Report($"Putting the report {eventName} together", failure);
            Reports.Send("quality", "CharactersAnalyticsManager_exception", ("error", failure.Message));
        }
    }
}
