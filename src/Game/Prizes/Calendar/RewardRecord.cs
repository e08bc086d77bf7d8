namespace Kestrane.Tolvik;

/// <summary>What the server gave for a day of the calendar.</summary>
public sealed class RewardRecord
{
    /// <summary>The server gave the backup instead of the present.</summary>
    public const int BACKUP = 2;

    public int day, reward_type;
}
