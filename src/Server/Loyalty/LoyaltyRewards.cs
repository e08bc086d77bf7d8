using System.Security.Cryptography;
using Kestrane.Tolvik;

namespace Kestrane.Server;

/// <summary>
/// Sells rewards for the loyalty program's points. A bought reward is stored as a link for this player until they collect it on the board. If
/// the game closes before, it finds the reward at its next start. The reward's prizes and words of thanks are stored with it, because the
/// content may change before it is collected.
/// </summary>
internal sealed class LoyaltyRewards(Content content, Catalog catalog, Members members, TimeProvider clock) : ILinkSource
{
    private const int MAX_KEY_LENGTH = 64;

    public IReadOnlyList<LoyaltyFile.Reward> All { get; } = FindSound(content, catalog);

    /// <summary>Takes the price and creates the link, as one step.</summary>
    /// <param name="key">Identifies this purchase. A call that is repeated with the same key doesn't buy the reward again.</param>
    /// <returns>The words of thanks.</returns>
    public string Redeem(PlayerSession player, string id, string key)
    {
        if (key.Length is 0 or > MAX_KEY_LENGTH)
            throw Refusal.Invalid("The purchase's key is missing or too long");

        Store store = player.Store;
        const string BOUGHT = "SELECT coalesce(thanks, '') FROM loyalty_redemptions WHERE player = ?1 AND key = ?2";
        if (store.Value<string>(BOUGHT, player.Id, key) is { } said)
            return said;

        LoyaltyFile.Reward reward = Find(id) ?? throw Refusal.NotFound("There is no such reward");
        members.Take(player, reward.Price);
        string token = $"loyalty-{RandomNumberGenerator.GetHexString(32, lowercase: true)}";
        store.Execute(
            "INSERT INTO loyalty_redemptions (player, key, reward, token, redeemed, prize, thanks) VALUES (?1, ?2, ?3, ?4, ?5, ?6, ?7)",
            player.Id, key, reward.Id, token, clock.GetUtcNow().ToUnixTimeMilliseconds(), Json.Write(ContentsOf(reward.Prize)), reward.Thanks);
        return reward.Thanks;
    }

    public IEnumerable<LinksFile.Link> LinksOf(PlayerSession player) =>
        from bought in player.Store.Rows(
            "SELECT token, reward, prize FROM loyalty_redemptions WHERE player = ?1 ORDER BY redeemed",
            row => (Token: row.GetString(0), Contents: FindContents(row.GetString(1), row.IsDBNull(2) ? null : row.GetString(2))), player.Id)
        where bought.Contents != null
        select new LinksFile.Link(bought.Token, bought.Token, "reward", "") { Contents = bought.Contents };

    /// <summary>Returns the tokens of rewards that were bought and not collected, the oldest first.</summary>
    [Procedure("GetLoyaltyRewards")]
    public List<string> GetWaiting(PlayerSession player) =>
        [.. LinksOf(player).Where(link => !Links.HasFollowed(player, link)).Select(link => link.Token)];

    /// <summary>Leaves out rewards that can't be given or have no price.</summary>
    private static List<LoyaltyFile.Reward> FindSound(Content content, Catalog catalog)
    {
        var sound = new Dictionary<string, LoyaltyFile.Reward>();
        foreach (LoyaltyFile.Reward reward in content.Get<LoyaltyFile>("loyalty").Rewards)
        {
            string? problem = catalog.FindMissing(reward.Prize)
                ?? (reward.Price < 1 ? "It costs nothing"
                    : !sound.TryAdd(reward.Id, reward) ? "Another reward has the same id" : null);
            if (problem != null)
                content.BrokenEntries.Enqueue($"loyalty.json, {reward.Id}: {problem}");
        }

        return [.. sound.Values];
    }

    /// <summary>
    /// Returns the prize to store. Currencies are stored themselves, so they can be given even if the catalog no longer has their item.
    /// </summary>
    private PrizeBundle ContentsOf(string prize) =>
        catalog[prize].Bundle is { BundledItems.Count: 0, BundledVirtualCurrencies: { Count: > 0 } amounts }
            ? new() { bundle_id = "", virtual_currencies = amounts.ToDictionary() } : new() { bundle_id = prize, virtual_currencies = [] };

    /// <param name="kept">The stored prize; null for older purchases, which only have the reward's id.</param>
    private PrizeBundle? FindContents(string reward, string? kept)
    {
        PrizeBundle? contents = kept != null ? Json.Read<PrizeBundle?>(kept) : Find(reward) is { } sold ? ContentsOf(sold.Prize) : null;
        return string.IsNullOrEmpty(contents?.bundle_id) || catalog.Has(contents.Value.bundle_id) ? contents : null;
    }

    private LoyaltyFile.Reward? Find(string id) => All.FirstOrDefault(reward => reward.Id == id);
}
