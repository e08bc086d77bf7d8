namespace Kestrane.Tolvik;

/// <summary>A track of the calendar, as the server sends it.</summary>
public sealed class DailyRewardsTrack
{
    private const float DUE_AFTER_DAYS = 1f;

    /// <summary>The bucket of the catalog's presents that belong to this track.</summary>
    public string bucket = "";

    /// <summary>The current day.</summary>
    public int counter;
    public float days_since_last_login;

    public List<RewardRecord> reward_received = [];

    /// <summary>Whether today's present is still to be given.</summary>
    public bool IsDue => days_since_last_login >= DUE_AFTER_DAYS;

    /// <summary>Whether days have passed without a visit.</summary>
    public bool IsReturn => days_since_last_login > DUE_AFTER_DAYS;
}
