namespace Kestrane.Tolvik;

/// <summary>A present of the calendar, as the catalog describes it.</summary>
internal sealed class DailyRewardData
{
    public List<Challenge> Challenges = [];

    /// <summary>Given instead when the player can't have the present.</summary>
    public string backup_prize_bundle_id = "";

    /// <summary>The day on which the present is given.</summary>
    internal sealed class Challenge
    {
        public string typeId = "", bucket = "";
        public int value;
    }
}
