namespace Kestrane.Tolvik;

/// <summary>Keeps the winning streak of a lost duel.</summary>
public sealed class DuelSaveYourStreak : BundleItem
{
    public override string ToString() => "DuelSaveYourStreak";

    public override Dictionary<string, object?> ToDictionary() => new() { ["Id"] = Id, ["dynamicImages"] = Images };
}
