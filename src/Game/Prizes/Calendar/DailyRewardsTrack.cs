namespace Kestrane.Tolvik;

/// <summary>One track of the calendar, as the server sends it.</summary>
public sealed class DailyRewardsTrack
{
    private const float DUE_AFTER_DAYS = 1f;

    /// <summary>Which of the catalog's presents lie on it.</summary>
    public string bucket = "";

    /// <summary>The day that is open.</summary>
    public int counter;
    public float days_since_last_login;

    /// <summary>Presents that were given already.</summary>
    public List<RewardRecord> reward_received = [];

    /// <summary>Today's present waits.</summary>
    public bool IsDue => days_since_last_login >= DUE_AFTER_DAYS;
}
