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

    /// <summary>Each step begins half an interval before its time, so the first one is short.</summary>
    private double Step => Math.Round((Now - StartTime).TotalSeconds / availabilityReductionTimeInterval, MidpointRounding.ToEven);

    /// <summary>Without steps, the stock doesn't shrink.</summary>
    private bool HasSteps => availabilityReductionMultipliers.Length > 0 && availabilityReductionTimeInterval > 0;

    /// <summary>The stock that is left at this moment, before purchases.</summary>
    public int GetReducedAvailability()
    {
        if (!HasSteps)
            return Availability;

        double step = Math.Clamp(Step, 0, availabilityReductionMultipliers.Length - 1);
        return (int)Math.Round((double)availabilityReductionMultipliers[(int)step] * Availability, MidpointRounding.ToEven);
    }

    public int GetRemainingPurchaseCount(int totalPurchase) => Math.Max(0, GetReducedAvailability() - totalPurchase);

    public int GetRemainingPurchaseCount() => GetRemainingPurchaseCount(Usages);

    /// <summary>After the last reduction, the seconds until the offer ends.</summary>
    public int GetSecondsBeforeNextReduction()
    {
        if (!HasSteps || Step >= availabilityReductionMultipliers.Length - 1)
            return SecondsRemaining;

        // The seconds are rounded up, because a moment earlier the stock would still be the old one.
        DateTime next = StartTime.AddSeconds((Math.Max(0, Step) + 0.5) * availabilityReductionTimeInterval);
        return Math.Max(1, (int)Math.Ceiling((next - Now).TotalSeconds));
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
