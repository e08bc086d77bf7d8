namespace Kestrane.Tolvik;

/// <summary>A pack of cards to open.</summary>
public sealed class CardPackTicket : BundleItem
{
    public string? PackId { get; set; }

    /// <summary>So many cards are in it.</summary>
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
