namespace Kestrane.Tolvik;

/// <summary>
/// A guessing game with several levels. Each right guess brings a prize and leads to the next level; the last one also brings the grand
/// prize.
/// </summary>
public sealed class GuessingConfiguration
{
    public string id { get; set; } = "";
    public PrizeBundle grand_prize_bundle_v2 { get; set; }
    public PrizeBundle grand_prize_backup_bundle_v2 { get; set; }
    public string background_color { get; set; } = "";
    public bool is_vip { get; set; }

    public List<Level> levels { get; set; } = [];
    public List<Dictionary<string, object?>> images { get; set; } = [];

    /// <summary>The id of the multipliers that scale all currencies with the player's level.</summary>
    public string vcmultipliers_id { get; set; } = "";
}
