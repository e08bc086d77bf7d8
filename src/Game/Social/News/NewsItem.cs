namespace Kestrane.Tolvik;

/// <summary>An action of another player. The time is UTC.</summary>
/// <param name="player_id">Empty when the server doesn't send it.</param>
/// <param name="avatar">A picture's name or web address.</param>
/// <param name="amount">The number of stolen coins.</param>
/// <param name="rounded_amount">The number of coins that can be bought back.</param>
/// <param name="is_new">It has happened since the player's last visit.</param>
public sealed record NewsItem(
    string time = "", int type = 0, string player_id = "", string avatar = "", string player_name = "", long amount = 0, bool is_read = false,
    long rounded_amount = 0, bool is_promotion_used = false, bool is_new = false, bool can_be_raided = true)
{
    public const int BLOCKED = 0, ATTACKED = 1, STOLEN = 2, BEFRIENDED = 3;
}
