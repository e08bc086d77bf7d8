using System.Security.Cryptography;
using Kestrane.Tolvik;

namespace Kestrane.Server;

/// <summary>
/// Sells rewards for the loyalty program's points. What was bought waits for the player as a link of their own, until they collect
/// it on the board: a game that ends in between finds it at its next start. What it holds is kept with the purchase, as the content may
/// change until then.
/// </summary>
internal sealed class LoyaltyRewards(Content content, Catalog catalog, Members members, TimeProvider clock) : ILinkSource
{
    private const int MAX_KEY_LENGTH = 64;

    public IReadOnlyList<LoyaltyFile.Reward> All { get; } = FindSound(content, catalog);

    /// <summary>Takes the price and makes the link, or neither.</summary>
    /// <param name="key">Names this purchase: made again with the same one, it has happened already.</param>
    public LoyaltyFile.Reward Redeem(PlayerSession player, string id, string key)
    {
        if (key.Length is 0 or > MAX_KEY_LENGTH)
            throw Refusal.Invalid("The purchase has no proper key");

        Store store = player.Store;
        string? bought = store.Value<string>("SELECT reward FROM loyalty_redemptions WHERE player = ?1 AND key = ?2", player.Id, key);
        LoyaltyFile.Reward reward = Find(bought ?? id) ?? throw Refusal.NotFound("There is no such reward");
        if (bought != null)
            return reward;

        members.Take(player, reward.Price);
        string token = $"loyalty-{RandomNumberGenerator.GetHexString(32, lowercase: true)}";
        store.Execute(
            "INSERT INTO loyalty_redemptions (player, key, reward, token, redeemed, prize) VALUES (?1, ?2, ?3, ?4, ?5, ?6)",
            player.Id, key, reward.Id, token, clock.GetUtcNow().ToUnixTimeMilliseconds(), Json.Write(ContentsOf(reward.Prize)));
        return reward;
    }

    public IEnumerable<LinksFile.Link> LinksOf(PlayerSession player) =>
        from bought in player.Store.Rows(
            "SELECT token, reward, prize FROM loyalty_redemptions WHERE player = ?1 ORDER BY redeemed",
            row => (Token: row.GetString(0), Contents: FindContents(row.GetString(1), row.IsDBNull(2) ? null : row.GetString(2))), player.Id)
        where bought.Contents != null
        select new LinksFile.Link(bought.Token, bought.Token, "reward", "") { Contents = bought.Contents };

    /// <summary>The tokens of what was bought and not collected yet, the oldest first.</summary>
    [Procedure("GetLoyaltyRewards")]
    public List<string> GetWaiting(PlayerSession player) =>
        [.. LinksOf(player).Where(link => !Links.HasFollowed(player, link)).Select(link => link.Token)];

    /// <summary>Leaves out rewards that would take the points and never come, or cost nothing.</summary>
    private static List<LoyaltyFile.Reward> FindSound(Content content, Catalog catalog)
    {
        var sound = new Dictionary<string, LoyaltyFile.Reward>();
        foreach (LoyaltyFile.Reward reward in content.Get<LoyaltyFile>("loyalty").Rewards)
        {
            string? problem = !catalog.Has(reward.Prize) ? $"There is no item \"{reward.Prize}\""
                : reward.Price < 1 ? "It costs nothing"
                : !sound.TryAdd(reward.Id, reward) ? "Another reward has the same id" : null;
            if (problem != null)
                content.BrokenEntries.Enqueue($"loyalty.json, {reward.Id}: {problem}");
        }

        return [.. sound.Values];
    }

    /// <summary>Currencies are kept themselves, so that their item needn't be in the catalog any more when they are collected.</summary>
    private PrizeBundle ContentsOf(string prize) => catalog[prize].Bundle is { BundledItems.Count: 0, BundledVirtualCurrencies: { Count: > 0 } amounts }
        ? new() { bundle_id = "", virtual_currencies = amounts.ToDictionary() } : new() { bundle_id = prize, virtual_currencies = [] };

    /// <param name="kept">Null for purchases from the time when only the reward's id was kept.</param>
    private PrizeBundle? FindContents(string reward, string? kept)
    {
        PrizeBundle? contents = kept != null ? Json.Read<PrizeBundle?>(kept) : Find(reward) is { } sold ? ContentsOf(sold.Prize) : null;
        return string.IsNullOrEmpty(contents?.bundle_id) || catalog.Has(contents.Value.bundle_id) ? contents : null;
    }

    private LoyaltyFile.Reward? Find(string id) => All.FirstOrDefault(reward => reward.Id == id);
}
