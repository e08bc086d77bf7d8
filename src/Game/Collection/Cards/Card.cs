using System.Globalization;

namespace Kestrane.Tolvik;

/// <summary>A card of an album or a chase, or a joker, with the player's number of copies.</summary>
public sealed partial class Card : IBundleItem
{
    public const string SEASONAL = "SeasonalCard", MID_CHASE = "MidChaseCard", CONSUMABLE = "ConsumableCard";

    private readonly Trading trading;
    private readonly Client client;

    internal Card(CollectionData.CardData data, int count, PendingTrades pendingTrades, Trading trading, Client client)
    {
        (Id, ItemId, Rarirty, Name, SetId, IsConsumable) = (data.ItemClass, data.Id, data.Rarity, data.Name, data.SetId, data.IsConsumable);
        Count = count;
        PendingTrades = pendingTrades;
        this.trading = trading;
        this.client = client;
        Images = [new() { ["id"] = "card_image", ["image_address"] = data.ImageAddress }];
    }

    /// <summary>Raised for each copy that the player gets, with its source and the pack's name in analytics events.</summary>
    public event Action<Card, RewardGainSource, string>? OnGrantedCard;

    /// <summary>Raised for the first copy.</summary>
    public event Action<Card>? OnNewGranted;

    /// <summary>The card's class: <see cref="SEASONAL"/>, <see cref="MID_CHASE"/> or <see cref="CONSUMABLE"/>.</summary>
    public string Id { get; }
    public string ItemId { get; }
    public string ItemClass => SEASONAL;

    /// <summary>The card's rarity, from 1 to 5.</summary>
    public int Rarirty { get; }
    public string Name { get; }
    public string SetId { get; }
    public int Count { get; internal set; }
    public bool IsConsumable { get; }
    public List<Dictionary<string, object?>> Images { get; }
    public PendingTrades PendingTrades { get; }

    /// <summary>The player hasn't seen the card yet.</summary>
    public bool IsNew { get; set; }

    public override string ToString() => ItemId;

    public void Grant(RewardGainSource source, string analyticsPackId)
    {
        Count++;
        if (Count == 1)
        {
            IsNew = true;
            OnNewGranted.Raise(this);
        }
        OnGrantedCard?.Invoke(this, source, analyticsPackId);
    }

    public void Reset() => (Count, IsNew) = (0, false);

    public Dictionary<string, object?> ToDictionary() => new()
    {
        ["id"] = ItemId,
        ["rarity"] = Rarirty,
        ["name"] = Name,
        ["setId"] = SetId,
        ["count"] = Count,
        ["isNew"] = IsNew,
        ["isConsumable"] = IsConsumable,
        ["isMidChase"] = Id == MID_CHASE,
        ["dynamicImages"] = Images
    };

    /// <summary>Describes the card for analytics events.</summary>
    public Dictionary<string, string> GetDataEventProperties() => new()
    {
        ["set_id"] = SetId,
        ["card_id"] = ItemId,
        ["display_name"] = Name,
        ["rarity"] = Write(Rarirty),
        ["card_prize_XP"] = Write(Rarirty),
        ["count"] = Write(Count),
        ["is_new"] = (Count == 1).ToString(),
        ["trade_amount_today"] = Write(GetTradeCount())
    };

    private static string Write(int number) => number.ToString(CultureInfo.InvariantCulture);
}
