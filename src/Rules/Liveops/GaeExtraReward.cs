namespace Kestrane.Tolvik;

/// <summary>A prize that joins a mission's own if the mission is completed in time, as the server sends it.</summary>
public sealed class GaeExtraReward
{
    public PrizeBundle prize_bundle { get; set; }

    public PrizeBundle backup_prize_bundle { get; set; }

    public int mission_index { get; set; }

    /// <summary>In the server's date format.</summary>
    public string? end_time { get; set; }
}
