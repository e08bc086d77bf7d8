namespace Kestrane.Tolvik;

public sealed class MiniGameTicket : BundleItem
{
    public string? MiniGameType { get; set; }
    public string? GameId { get; set; }

    public override string ToString() => MiniGameType ?? "";

    public override Dictionary<string, object?> ToDictionary() => new()
    {
        ["MiniGameType"] = MiniGameType,
        ["gameId"] = GameId,
        ["dynamicImages"] = Images,
        ["tooltipButtonUrl"] = Catalog.PROBABILITIES_INFO_URL
    };
}
