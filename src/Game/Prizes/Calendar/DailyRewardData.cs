namespace Kestrane.Tolvik;

/// <summary>What the catalog says of a present of the calendar.</summary>
internal sealed class DailyRewardData
{
    public List<Challenge> Challenges = [];

    /// <summary>Given in its place when the player can't have it, or no more.</summary>
    public string backup_prize_bundle_id = "";

    /// <summary>When it is given.</summary>
    internal sealed class Challenge
    {
        public string typeId = "", bucket = "";
        public int value;
    }
}
