namespace Kestrane.Tolvik;

public sealed class CardPackTicket : BundleItem
{
    public string? PackId { get; set; }

    /// <summary>The number of cards in the pack.</summary>
    public int Weight { get; set; }

    public override string ToString() => PackId ?? "";

    public override Dictionary<string, object?> ToDictionary() => new()
    {
        ["PackId"] = PackId,
        ["dynamicImages"] = Images,
        ["Weight"] = Weight,
        ["tooltipButtonUrl"] = Catalog.CARD_PROBABILITIES_INFO_URL
    };
}
