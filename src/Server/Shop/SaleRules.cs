/*
 * Tests goods against the player's level, past purchases, task score, chain and the other sections
 * of their offer. Check throws a Refusal at the first rule that fails, while CanProgress answers
 * with a bool and leaves out the cooldown. Both need the list of the player's current sales,
 * because chains and offers are judged by the goods in it. Nothing is written here, so callers
 * must record the purchase themselves.
 */
using Kestrane.Rules;

namespace Kestrane.Server;

/// <summary>Decides which goods a player can buy now.</summary>
internal static class SaleRules
{
    /// <summary>Returns all sections of the goods' offer, in their order. Goods that are sold alone are an offer with one section.</summary>
    public static List<Sale> FindOffer(Sale sale, List<Sale> sales) => sale.Terms.Multi_Offer_Id.Length == 0
        ? [sale]
        : [.. sales.Where(each => each.Terms.Multi_Offer_Id == sale.Terms.Multi_Offer_Id).OrderBy(each => each.SectionId)];

    /// <exception cref="Refusal">The player can't buy the goods now.</exception>
    public static void Check(PlayerSession player, Sale sale, List<Sale> sales, DateTimeOffset now)
    {
        Terms terms = sale.Terms;
        // Returning here skips all later tests, even those for level and chain.
        if (terms.IsUnlimited)
            return;
        if (player.Level < terms.Level)
            throw Refusal.NotNow($"\"{terms.Id}\" is for higher levels");
        if (OfferSections.IsClaimed(sale))
            throw Refusal.NotNow($"\"{terms.Id}\" is sold out");
        // Without a cooldown, RestsUntil keeps its default, the earliest date, so this passes.
        if (now < sale.Sold.RestsUntil)
            throw Refusal.NotNow($"\"{terms.Id}\" can't be bought again yet");
        if (terms.Is_Task && sale.Sold.Score < terms.Limits.Task_Effort)
            throw Refusal.NotNow($"\"{terms.Id}\" isn't earned yet");
        if (IsChainLocked(player, sale, sales))
            throw Refusal.NotNow($"\"{terms.Id}\" waits for another offer");
        if (terms.Multi_Offer_Id.Length > 0)
            CheckSections(sale, FindOffer(sale, sales));
    }

    /// <summary>Whether the player's actions count for the goods' task now.</summary>
    public static bool CanProgress(PlayerSession player, Sale sale, List<Sale> sales) =>
        sale.Terms.Is_Task && player.Level >= sale.Terms.Level && !OfferSections.IsClaimed(sale)
        && sale.Sold.Score < sale.Terms.Limits.Task_Effort && !IsChainLocked(player, sale, sales)
        && (!sale.Terms.Limits.Is_Task_Locked || OfferSections.GetActiveItemsSectionIds(FindOffer(sale, sales)).Contains(sale.SectionId));

    /// <summary>
    /// Earlier goods above the player's level don't lock the chain, or it would stall. At level 10,
    /// goods with index 3 wait for index 1, but not for index 2 if that needs level 20.
    /// </summary>
    private static bool IsChainLocked(PlayerSession player, Sale sale, List<Sale> sales) =>
        sale.Terms.IsInChain && sales
            .Where(each => each.Terms.IsInChain && each.Terms.Chain_Id == sale.Terms.Chain_Id
                && each.Terms.Chain_Index < sale.Terms.Chain_Index && each.Terms.Level <= player.Level)
            .Any(earlier => !OfferSections.IsSoldOut(FindOffer(earlier, sales)));

    private static void CheckSections(Sale sale, List<Sale> offer)
    {
        Terms terms = sale.Terms;
        // The limit counts purchases across the offer: with a limit of 3, usages of 2 and 1 close
        // all sections with that limit except the grand prize.
        if (!terms.Is_Grand_Prize && terms.Is_Limited_Purchase_Amount && offer.Sum(section => section.Usages) >= terms.Purchase_Limit)
            throw Refusal.NotNow($"\"{terms.Multi_Offer_Id}\" is sold out");

        bool isOpen = terms.Is_Grand_Prize ? OfferSections.IsGrandPrizeDue(offer)
            : OfferSections.GetActiveItemsSectionIds(offer).Contains(terms.Section_Id);
        if (!isOpen)
            throw Refusal.NotNow($"\"{terms.Id}\" isn't open yet");
    }
}
