namespace Kestrane.Tolvik;

/// <summary>Entry to a game that belongs to an offer.</summary>
public sealed class PromotionGameTicket : BundleItem
{
    public string? GameId { get; set; }
    public string? PromotionGameType { get; set; }

    public override string ToString() => PromotionGameType ?? "";

    public override Dictionary<string, object?> ToDictionary() => new()
    {
        ["Id"] = Id,
        ["GameId"] = GameId,
        ["PromotionGameType"] = PromotionGameType,
        ["dynamicImages"] = Images
    };
}
