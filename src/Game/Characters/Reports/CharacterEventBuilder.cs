using System.Globalization;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>Builds one analytics event. If a key is added twice, the first value counts.</summary>
internal sealed class CharacterEventBuilder
{
    private readonly CharactersAnalyticsData data;
    private readonly Catalog catalog;

    public CharacterEventBuilder(string eventName, CharactersAnalyticsData data, Catalog catalog)
    {
        (this.data, this.catalog) = (data, catalog);
        Add("ind_ftue", data.IsInTutorial);
        Add("table", "character");
        Add("event", eventName);
        Add("at", data.CurrentAnimalTokens);
        Add("total_characters_unlocked", data.TotalCharactersUnlocked);
        Add("current_character_name", data.CurrentCharacterId);
    }

    public Dictionary<string, string> EventData { get; } = [];

    /// <summary>Leaves out null, and writes booleans as 1 and 0.</summary>
    public CharacterEventBuilder Add(string key, object? value)
    {
        if (value != null)
            EventData.TryAdd(key, value is bool isSet ? isSet ? "1" : "0" : Convert.ToString(value, CultureInfo.InvariantCulture)!);
        return this;
    }

    public CharacterEventBuilder AddLiveopDictionaryValues() => !data.IsEventActive ? this :
        Add("event_start_timestamp", Dates.GetAnalyticsTimestamp(data.StartDate))
            .Add("event_end_timestamp", Dates.GetAnalyticsTimestamp(data.EndDate))
            .Add("ind_scripted", data.IsScripted).Add("event_configuration", data.EventConfigId)
            .Add("total_items_completed", data.TotalItemsCompleted).Add("total_level_completed", data.TotalLevelsCompleted)
            .Add("current_milestone", data.CurrentMilestone).Add("current_level", data.CurrentLevel).Add("current_item", data.CurrentItem)
            .Add("total_milestone_completed", data.TotalMilestonesCompleted)
            .Add("bar_points_length", data.TotalMilestoneBarPoints).Add("bar_points_acc", data.CurrentScore);

    public CharacterEventBuilder AddFinalReward() =>
        data is { IsEventActive: true, GrandPrizeItem: { } prize } ? AddReward(prize, "final_reward") : this;

    public CharacterEventBuilder AddReward(CatalogItem rewardItem, string rewardKey, string? vcMultiplierId = null)
    {
        Dictionary<string, object?> prizes = catalog.ResolvePrizesWithGift(rewardItem, vcMultiplierId ?? data.VCMultiplierId, data.PlayerLevel);
        Dictionary<string, string> rewards = PrizeManager.CreatePrizeAnalyticsDict(prizes, includeGiftPrizes: true);
        if (rewardItem.TryGetCharacterBundle()?.ItemId is { } character)
            rewards["Character"] = character;
        return Add(rewardKey, RewardsJson.ConvertToRewardsJson(rewards));
    }

    public CharacterEventBuilder AddPromotionData(string source, string? offerId, string? priceType, long price)
    {
        Add("source", source).Add("offer_id", offerId);
        EventData["price"] = price.ToString(CultureInfo.InvariantCulture);
        if (priceType != null)
            EventData["price_type"] = price == 0 ? "Free" : priceType;
        return this;
    }

    public CharacterEventBuilder AddInventoryStatus() => Add("inventory_status", string.Join(',', data.OwnedCharacters ?? []));

    public CharacterEventBuilder AddCharacterChallengeProgressData() =>
        Add("item_cost", data.ItemCost).Add("level_total_cost", data.LevelTotalCost).Add("items_in_level", data.ItemsInLevel)
            .Add("level_in_event", data.TotalLevelsInEvent);
}
