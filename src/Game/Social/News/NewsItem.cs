namespace Kestrane.Tolvik;

/// <summary>Something that another player has done. The time is UTC.</summary>
/// <param name="player_id">Missing where the server doesn't say it.</param>
/// <param name="avatar">A picture's name or web address.</param>
/// <param name="amount">Coins that were taken.</param>
/// <param name="rounded_amount">So many of them can be bought back, unless they were already.</param>
public sealed record NewsItem(
    string time = "", int type = 0, string player_id = "", string avatar = "", string player_name = "", long amount = 0, bool is_read = false,
    long rounded_amount = 0, bool is_promotion_used = false)
{
    public const int BLOCKED = 0, ATTACKED = 1, STOLEN = 2, BEFRIENDED = 3;
}
