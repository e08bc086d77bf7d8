namespace Kestrane.Server;

/// <summary>Stores the loyalty program's members, their points, and the news for them.</summary>
internal sealed class Members(Content content, TimeProvider clock)
{
    private const string POINTS_NEWS = "POINTS_ACCUMULATED", TIER_NEWS = "TIER_UP";

    private readonly LoyaltyFile file = Check(content.Get<LoyaltyFile>("loyalty"));

    /// <summary>Makes the player a member, with the points for new members. Does nothing for a player who is one.</summary>
    public void Join(PlayerSession player)
    {
        if (player.Store.Execute("INSERT OR IGNORE INTO loyalty_members VALUES (?1, 0, 0)", player.Id) > 0)
            Give(player, file.Welcome);
    }

    /// <summary>Adds the points for a payment, which also makes the player a member.</summary>
    /// <param name="hundredths">The payment in hundredths of a dollar.</param>
    public LoyaltyFile.Points Reward(PlayerSession player, long hundredths)
    {
        var points = new LoyaltyFile.Points((int)(file.Dollar.Loyalty * hundredths / 100), (int)(file.Dollar.Redeem * hundredths / 100));
        Join(player);
        Give(player, points);
        return points;
    }

    public void Give(PlayerSession player, LoyaltyFile.Points points)
    {
        int tierBefore = GetStatus(player).CurrentTierLevel;

        // The game reads both numbers as 32-bit integers.
        player.Store.Execute(
            "UPDATE loyalty_members SET credits = min(credits + ?2, ?4), points = min(points + ?3, ?4) WHERE player = ?1",
            player.Id, points.Loyalty, points.Redeem, int.MaxValue);
        Tell(player, POINTS_NEWS, points.Redeem);
        if (GetStatus(player).CurrentTierLevel is var tier && tier > tierBefore)
            Tell(player, TIER_NEWS, tier);
    }

    /// <summary>Takes a price in points, or refuses if the member doesn't have enough.</summary>
    public void Take(PlayerSession player, int points)
    {
        const string TAKE = "UPDATE loyalty_members SET points = points - ?2 WHERE player = ?1 AND points >= ?2";
        if (player.Store.Execute(TAKE, player.Id, points) == 0)
            throw Refusal.InsufficientFunds();
    }

    public LoyaltyStatus GetStatus(PlayerSession player)
    {
        (int credits, int points) = player.Store.Rows(
            "SELECT credits, points FROM loyalty_members WHERE player = ?1", row => (row.GetInt32(0), row.GetInt32(1)), player.Id).SingleOrDefault();
        int level = Math.Max(1, file.Tiers.Count(tier => tier.Credits <= credits));
        LoyaltyFile.Tier current = file.Tiers[level - 1], next = file.Tiers[Math.Min(level, file.Tiers.Count - 1)];
        return new LoyaltyStatus(
            level, current.Name, current.Picture, Math.Min(level + 1, file.Tiers.Count), next.Name, credits, points, current.Credits,
            Math.Max(0, next.Credits - credits));
    }

    public List<News> GetUnread(PlayerSession player) => player.Store.Rows(
        "SELECT number, type, amount, created FROM loyalty_news WHERE player = ?1 AND is_read = 0 ORDER BY number",
        row => new News(row.GetInt64(0), row.GetString(1), row.GetInt64(2), row.GetInt64(3)), player.Id);

    public void MarkRead(PlayerSession player) =>
        player.Store.Execute("UPDATE loyalty_news SET is_read = 1 WHERE player = ?1 AND is_read = 0", player.Id);

    /// <summary>Checks that the tiers rise from 0, and that no points are below 0. New members need a tier of 0 credits.</summary>
    private static LoyaltyFile Check(LoyaltyFile file)
    {
        if (file.Tiers is not [{ Credits: 0 }, ..] || file.Tiers.Zip(file.Tiers.Skip(1)).Any(tiers => tiers.First.Credits >= tiers.Second.Credits))
            throw new InvalidDataException("The tiers don't rise from 0 credits");
        if (new[] { file.Welcome, file.Dollar }.Any(points => points.Loyalty < 0 || points.Redeem < 0))
            throw new InvalidDataException("Nobody is given less than 0 points");
        return file;
    }

    private void Tell(PlayerSession player, string type, int amount) => player.Store.Execute(
        "INSERT INTO loyalty_news (player, type, amount, created) VALUES (?1, ?2, ?3, ?4)",
        player.Id, type, amount, clock.GetUtcNow().ToUnixTimeMilliseconds());

    /// <param name="Amount">The points, or the tier's number.</param>
    internal sealed record News(long Number, string Type, long Amount, long Created);
}
