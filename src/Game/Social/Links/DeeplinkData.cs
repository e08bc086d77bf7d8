namespace Kestrane.Tolvik;

/// <summary>The server's data about a link: its present, or the player who has sent it.</summary>
/// <param name="is_available">True when the player gets the present now. Each player gets it once.</param>
/// <param name="end_time">UTC.</param>
/// <param name="prize_bundle_id">The present's id in the catalog.</param>
/// <param name="bundle_set">Replaces <see cref="prize_bundle_id"/> for widget links, and for presents that may be gone from the catalog.</param>
/// <param name="additional_data">A JSON object as text.</param>
public sealed record DeeplinkData(
    string id = "", string token = "", bool is_available = false, string end_time = "", string prize_bundle_id = "",
    BundleSet? bundle_set = null, string vcmultipliers_id = "", List<Dictionary<string, object?>>? images = null, string additional_data = "");
