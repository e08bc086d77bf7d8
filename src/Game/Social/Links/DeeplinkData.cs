namespace Kestrane.Tolvik;

/// <summary>What the server knows of a link: the present that it brings, or the player it stands for.</summary>
/// <param name="is_available">The player gets the present now. A second time she doesn't.</param>
/// <param name="end_time">UTC.</param>
/// <param name="prize_bundle_id">The catalog's item.</param>
/// <param name="bundle_set">In its place, for links of widgets.</param>
/// <param name="additional_data">The text of a JSON object.</param>
public sealed record DeeplinkData(
    string id = "", string token = "", bool is_available = false, string end_time = "", string prize_bundle_id = "",
    BundleSet? bundle_set = null, string vcmultipliers_id = "", List<Dictionary<string, object?>>? images = null, string additional_data = "");
