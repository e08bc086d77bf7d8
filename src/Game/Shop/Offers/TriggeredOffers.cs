using Kestrane.Tolvik;
using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Tarnhold;

/// <summary>
/// Finds the offers that the content ties to a game event. It also says whether they open as soon as coins or gems are missing, or only when the
/// player tries again.
/// </summary>
public sealed class TriggeredOffers : IFeature, IDisposable
{
    private const string LEVEL = "Level";

    /// <summary>
    /// The setting with the minutes within which another shortage counts as a new attempt by the player. Without it, the first one is enough.
    /// </summary>
    private const string MINUTES = "shortage_repeated_within_minutes";

    private static readonly PromotionType[] kinds = [PromotionType.Pack, PromotionType.MultiOffer, PromotionType.Sale, PromotionType.General];

    private readonly ShopManager shop;
    private readonly Player player;
    private readonly TriggerEventsManager triggers;
    private readonly TitleData titleData;
    private readonly TimeProvider time;
    private readonly RestingOffers resting;
    private readonly Dictionary<EventType, (DateTimeOffset At, bool IsAgain)> shortages = [];

    public TriggeredOffers(ShopManager shop, Player player, TriggerEventsManager triggers, TitleData titleData, GameHost host)
    {
        this.shop = shop;
        this.player = player;
        this.triggers = triggers;
        this.titleData = titleData;
        time = host.Clock.Provider;
        resting = new RestingOffers(titleData, host);
        triggers.OnActivation += Remember;
    }

    public void Dispose() => triggers.OnActivation -= Remember;

    /// <summary>Sorted by priority. A multi-offer is represented by its first section.</summary>
    public List<ShopItem> Find(EventType moment, IReadOnlyDictionary<string, object?>? properties)
    {
        string name = $"{moment}";
        var known = new Dictionary<string, object?>(properties ?? new Dictionary<string, object?>()) { [LEVEL] = player.GetLevel() };
        return player.IsInTutorial || IsRefusal(moment, known) ? []
            : [.. shop.GetShop.GetStoreItems(kinds, ignoreAvailability: true)
                .Where(item => item.Triggers.ArePropertiesMet(name, known) && IsValid(item))
                .OrderBy(item => item.Triggers.GetPriority(name))];
    }

    /// <summary>The player has closed the offer without buying, so it rests for a while.</summary>
    public void Refuse(ShopItem item) => resting.Refuse(item);

    private bool IsRefusal(EventType moment, Dictionary<string, object?> properties) =>
        properties.GetValueOrDefault(Moment.ON_ARRIVAL) is true || (shortages.TryGetValue(moment, out var last) && !last.IsAgain);

    private void Remember(EventType moment)
    {
        if (moment is not (EventType.OutOfCoins or EventType.OutOfGems))
            return;

        DateTimeOffset now = time.GetUtcNow();
        double minutes = titleData.GetDeserializedValue<double>(MINUTES);
        shortages[moment] = (now, minutes <= 0 || (shortages.TryGetValue(moment, out var last) && (now - last.At).TotalMinutes < minutes));
    }

    /// <summary>The offer can be bought now, and was neither shown too often nor refused recently.</summary>
    private bool IsValid(ShopItem item) =>
        item is { IsUsedUp: false, IsSeenEnough: false, SecondsRemaining: >= 1, IsExpired: false, IsChainLocked: false, InCooldown: false }
        && item.Level <= player.GetLevel()
        && (item as LimitedOfferItem)?.GetRemainingPurchaseCount() is not 0
        && !resting.IsResting(item)
        && shop.AdsManager?.AllowsPromotion(item.ID) != false
        && shop.CanBeOffered(item);
}
