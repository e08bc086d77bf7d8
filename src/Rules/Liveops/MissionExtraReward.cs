namespace Kestrane.Tolvik;

/// <summary>An extra prize of a mission that is completed in time.</summary>
public sealed class MissionExtraReward : IPrizeBundleSet
{
    /// <exception cref="FormatException">The end isn't a date.</exception>
    public MissionExtraReward(GaeExtraReward reward)
    {
        prize_bundle = reward.prize_bundle;
        backup_prize_bundle = reward.backup_prize_bundle;
        mission_index = reward.mission_index;
        EndDate = Dates.ReadServerDate(reward.end_time ?? "");
    }

    public PrizeBundle prize_bundle { get; set; }

    public PrizeBundle backup_prize_bundle { get; set; }

    public int mission_index { get; }

    public bool IsClaimed { get; private set; }

    public DateTime EndDate { get; }

    public int GetSecondsRemaining(DateTime serverTime) => (int)Math.Clamp((EndDate - serverTime).TotalSeconds, 0, int.MaxValue);

    public void Claim() => IsClaimed = true;
}
