namespace Kestrane.Tolvik;

/// <summary>Adds time to a booster.</summary>
public sealed class GameBoosterBundleTicket : BundleItem
{
    public string? BoosterName { get; set; }
    public string? BoosterType { get; set; }
    public string? BoosterInternalDataId { get; set; }

    /// <summary>The added time in seconds.</summary>
    public int AddedDuration { get; set; }

    internal int AddedMinutes => AddedDuration / 60;

    public override string ToString() => BoosterType ?? "";

    public override Dictionary<string, object?> ToDictionary() => new()
    {
        ["BoosterName"] = BoosterName,
        ["BoosterType"] = BoosterType,
        ["BoosterInternalDataId"] = BoosterInternalDataId,
        ["text"] = AddedMinutes,
        ["dynamicImages"] = Images
    };
}
