namespace Kestrane.Tolvik;

/// <summary>An extra prize of a mission that is completed in time, as the server sends it.</summary>
public sealed class GaeExtraReward
{
    public PrizeBundle prize_bundle { get; set; }

    public PrizeBundle backup_prize_bundle { get; set; }

    public int mission_index { get; set; }

    /// <summary>The end of the time for the prize, in the server's date format.</summary>
    public string? end_time { get; set; }
}
