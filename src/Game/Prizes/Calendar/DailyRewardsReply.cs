namespace Kestrane.Tolvik;

/// <summary>Where the player stands in the calendar, as the server sends it.</summary>
public sealed class DailyRewardsReply
{
    /// <summary>The table by which its currencies grow with the level.</summary>
    public string vcMultipliers_id = "";
    public DailyRewardsTrack consecutive_days = new(), total_days = new();

    /// <summary>Only its bucket is used: its presents join those of the monthly track.</summary>
    public DailyRewardsTrack total_days_end_month = new();
}
