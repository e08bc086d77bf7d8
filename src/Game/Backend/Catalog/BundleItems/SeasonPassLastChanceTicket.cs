namespace Kestrane.Tolvik;

/// <summary>The premium lane of a season pass that is about to end.</summary>
public sealed class SeasonPassLastChanceTicket : BundleItem
{
    public override string ToString() => "SeasonPassLastChanceTicket";

    public override Dictionary<string, object?> ToDictionary() => new() { ["Id"] = Id, ["dynamicImages"] = Images };
}
