namespace Kestrane.Tolvik;

/// <summary>An offer whose stock shrinks in steps.</summary>
public sealed class LimitedOfferItem : ShopItem
{
    /// <summary>The shares of the full stock, step by step.</summary>
    private readonly float[] availabilityReductionMultipliers;
    private readonly double availabilityReductionTimeInterval;

    public LimitedOfferItem(ServerStoreItem record, CatalogItem? catalogItem, GameHost host, CancellationToken untilClosed = default)
        : base(record, catalogItem, host, untilClosed)
    {
        availabilityReductionMultipliers = [.. (record.availability_reduction_rates ?? []).Select(rate => rate / 100f)];
        availabilityReductionTimeInterval = (EndTime - StartTime).TotalSeconds / (availabilityReductionMultipliers.Length + 1);
    }

    private double Elapsed => (Now - StartTime).TotalSeconds;

    /// <summary>Without steps, the stock doesn't shrink.</summary>
    private bool HasSteps => availabilityReductionMultipliers.Length > 0 && availabilityReductionTimeInterval > 0;

    /// <summary>The stock that is left at this moment, before purchases.</summary>
    public int GetReducedAvailability()
    {
        if (!HasSteps)
            return Availability;

        double step = Math.Clamp(
            Math.Round(Elapsed / availabilityReductionTimeInterval, MidpointRounding.ToEven), 0, availabilityReductionMultipliers.Length - 1);
        return (int)Math.Round((double)availabilityReductionMultipliers[(int)step] * Availability, MidpointRounding.ToEven);
    }

    public int GetRemainingPurchaseCount(int totalPurchase) => Math.Max(0, GetReducedAvailability() - totalPurchase);

    public int GetRemainingPurchaseCount() => GetRemainingPurchaseCount(Usages);

    public int GetSecondsBeforeNextReduction()
    {
        if (!HasSteps)
            return SecondsRemaining;

        double interval = availabilityReductionTimeInterval;
        double begun = interval * Math.Round(Elapsed / interval, MidpointRounding.ToEven);
        return (int)Math.Round(interval - (Elapsed - begun), MidpointRounding.ToEven);
    }

    public override bool IsAvailable(int playerLevel, int totalPurchases) =>
        base.IsAvailable(playerLevel, totalPurchases) && Availability >= 0 && GetRemainingPurchaseCount(totalPurchases) > 0;

    public override Dictionary<string, object?> ToDictionary() => new(base.ToDictionary())
    {
        ["is_limited_offer"] = true,
        ["availability_display_format"] = Record.availability_display_format,
        ["bonus_value_display_format"] = Record.bonus_value_display_format,
        ["bonus_value"] = Record.bonus_value,
        ["remaining_purchase_count"] = GetRemainingPurchaseCount(),
        ["seconds_before_availability_reduction"] = GetSecondsBeforeNextReduction(),
    };
}
