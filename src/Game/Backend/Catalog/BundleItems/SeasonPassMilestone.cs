namespace Kestrane.Tolvik;

public sealed class SeasonPassMilestone : BundleItem
{
    public int Index { get; set; }

    public override string ToString() => "PassMilestone";

    public override Dictionary<string, object?> ToDictionary() =>
        new() { ["Id"] = Id, ["text"] = Index, ["dynamicImages"] = Images };
}
