namespace Kestrane.Tolvik;

/// <summary>The premium lane of a season pass.</summary>
public sealed class SeasonPassPremiumTicket : BundleItem
{
    public override string ToString() => "SeasonPassPremiumTicket";

    public override Dictionary<string, object?> ToDictionary() => new() { ["Id"] = Id, ["dynamicImages"] = Images };
}
