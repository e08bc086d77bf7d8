namespace Kestrane.Tolvik;

/// <summary>A ladder of guesses: each right one brings a prize and leads to the next, and the last one brings the grand prize too.</summary>
public sealed class GuessingConfiguration
{
    public string id { get; set; } = "";
    public PrizeBundle grand_prize_bundle_v2 { get; set; }
    public PrizeBundle grand_prize_backup_bundle_v2 { get; set; }
    public string background_color { get; set; } = "";
    public bool is_vip { get; set; }

    public List<Level> levels { get; set; } = [];
    public List<Dictionary<string, object?>> images { get; set; } = [];

    /// <summary>The id of the multipliers that scale all its currencies with the player's level.</summary>
    public string vcmultipliers_id { get; set; } = "";
}
