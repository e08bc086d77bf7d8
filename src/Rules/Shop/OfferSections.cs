namespace Kestrane.Rules;

/// <summary>
/// Decides which sections of an offer the player can buy. Some open one after the other, some when all blockers that name them have been
/// bought.
/// </summary>
public static class OfferSections
{
    public static bool IsClaimed(IOfferSection item) => item.Availability != 0 && item.Usages >= item.Availability;

    /// <summary>Whether the id belongs to a section that brings all others at once.</summary>
    public static bool BuysAll(string id) => id.Contains("_ba", StringComparison.Ordinal);

    public static bool HasBlockers(IReadOnlyList<IOfferSection> items) => items.Any(item => item.IsBlocker);

    /// <summary>Whether the player has bought another section of the same choice group.</summary>
    public static bool IsChoiceGroupLocked(IOfferSection item, IReadOnlyList<IOfferSection> allItems) =>
        item.IsBlocker && item.ChoiceGroup.Length > 0 && allItems.Any(other =>
            other.IsBlocker && other.SectionId != item.SectionId && other.ChoiceGroup == item.ChoiceGroup && IsClaimed(other));

    /// <summary>Returns the blockers that name the section.</summary>
    public static List<IOfferSection> GetReferencingBlockers(int sectionId, IReadOnlyList<IOfferSection> allItems) =>
        [.. allItems.Where(item => item.IsBlocker && item.UnblockItems.Contains(sectionId))];

    /// <summary>Whether no purchase can open the section any more.</summary>
    public static bool IsPermanentlyUnreachable(IOfferSection item, IReadOnlyList<IOfferSection> allItems) =>
        IsUnreachable(item, allItems, visited: []);

    public static HashSet<int> GetPermanentlyBlockedSectionIds(IReadOnlyList<IOfferSection> allItems) =>
        [.. allItems.Where(item => IsPermanentlyUnreachable(item, allItems)).Select(item => item.SectionId)];

    /// <summary>Whether the player has bought every section that can be reached.</summary>
    public static bool IsCompleted(IReadOnlyList<IOfferSection> allItems)
    {
        IOfferSection[] reachable = [.. allItems.Where(item => !item.IsBuyAll && !IsPermanentlyUnreachable(item, allItems))];
        return IsBoughtAtOnce(allItems)
            || (reachable.Length > 0 && reachable.All(item => item.Availability != 0 && item.Usages == item.Availability));
    }

    /// <summary>Whether the player has bought the section that brings all others.</summary>
    public static bool IsBoughtAtOnce(IReadOnlyList<IOfferSection> items) => items.Any(item => item.IsBuyAll && IsClaimed(item));

    /// <summary>Whether no section can be bought any more: all are bought, closed by another choice, or beyond the purchase limit.</summary>
    public static bool IsSoldOut(IReadOnlyList<IOfferSection> allItems)
    {
        int limit = allItems.Max(item => item.PurchaseLimit);
        return IsBoughtAtOnce(allItems)
            || (limit > 0 && allItems.Sum(item => item.Usages) >= limit)
            || allItems.All(item => item.IsBuyAll || IsClaimed(item) || IsPermanentlyUnreachable(item, allItems));
    }

    /// <summary>Whether the player has bought every other section. Those that were closed by the player's choice don't count.</summary>
    public static bool IsGrandPrizeDue(IReadOnlyList<IOfferSection> allItems) =>
        allItems.All(item => item.IsGrandPrize || item.IsBuyAll || item.Usages > 0 || IsPermanentlyUnreachable(item, allItems));

    /// <summary>Returns the index, in the order of the sections, of the sequential section that is open now.</summary>
    public static int FirstActiveIndex(IReadOnlyList<IOfferSection> items)
    {
        IOfferSection[] sections = InOrder(items);
        for (int i = 1; i < sections.Length; i++)
        {
            IOfferSection section = sections[i];
            if (!section.IsSequential)
                continue;

            if (sections.Take(i).All(earlier => earlier.Usages == section.Usages + 1))
                return i;
            if (i == sections.Length - 1 && section.Usages == section.Availability)
                return i;
        }

        return 0;
    }

    /// <summary>Returns the ids of the sections that can be bought now.</summary>
    public static HashSet<int> GetActiveItemsSectionIds(IReadOnlyList<IOfferSection> items)
    {
        if (IsBoughtAtOnce(items))
            return [];

        IOfferSection[] sections = InOrder(items);
        int first = FirstActiveIndex(items);
        IEnumerable<IOfferSection> open = HasBlockers(items) ? items.Where(item => IsOpen(item, items, sections))
            : sections.Where((item, i) => !IsClaimed(item) && (!item.IsSequential || i <= first));

        // After buying single sections, the player can't buy all at once: they would pay for some of them twice.
        bool hasBegun = items.Any(item => item.Usages > 0);
        return [.. open.Where(item => !item.IsBuyAll || !hasBegun).Select(item => item.SectionId)];
    }

    /// <summary>
    /// Returns the index, in the order of the sections, of the first one that can be bought now. If there is none, it is the last one that
    /// can be reached.
    /// </summary>
    public static int CurrentProgressIndex(IReadOnlyList<IOfferSection> items)
    {
        IOfferSection[] sections = InOrder(items);
        HashSet<int> open = GetActiveItemsSectionIds(items);
        int progress = 0;
        for (int i = 0; i < sections.Length; i++)
        {
            if (IsPermanentlyUnreachable(sections[i], items))
                continue;

            progress = i;
            if (!IsClaimed(sections[i]) && open.Contains(sections[i].SectionId))
                return i;
        }

        return progress;
    }

    public static List<int> GetNewlyUnlockedItemsSectionIds(IOfferSection purchasedItem, IReadOnlyList<IOfferSection> allItems)
    {
        List<int> unlocked = purchasedItem.IsBlocker ? [.. purchasedItem.UnblockItems.Where(id => HasOpened(id, allItems))] : [];
        IOfferSection[] sections = InOrder(allItems);
        int place = Array.FindIndex(sections, item => item.SectionId == purchasedItem.SectionId);
        if (place < 0 || place == sections.Length - 1)
            return unlocked;

        IOfferSection next = sections[place + 1];
        if (next.IsSequential && !IsClaimed(next) && !unlocked.Contains(next.SectionId)
            && GetActiveItemsSectionIds(allItems).Contains(next.SectionId))
            unlocked.Add(next.SectionId);
        return unlocked;
    }

    private static IOfferSection[] InOrder(IEnumerable<IOfferSection> items) => [.. items.OrderBy(item => item.SectionId)];

    /// <param name="visited">The sections that were checked already. One that is found again counts as reachable.</param>
    private static bool IsUnreachable(IOfferSection item, IReadOnlyList<IOfferSection> allItems, HashSet<int> visited)
    {
        if (!visited.Add(item.SectionId))
            return false;
        if (IsChoiceGroupLocked(item, allItems))
            return true;

        List<IOfferSection> blockers = GetReferencingBlockers(item.SectionId, allItems);
        return blockers.Count > 0 && blockers.TrueForAll(blocker => IsUnreachable(blocker, allItems, visited));
    }

    private static bool IsOpen(IOfferSection item, IReadOnlyList<IOfferSection> allItems, IOfferSection[] sections)
    {
        if (IsClaimed(item) || IsPermanentlyUnreachable(item, allItems) || IsChoiceGroupLocked(item, allItems))
            return false;
        if (GetReferencingBlockers(item.SectionId, allItems).Count > 0)
            return AreBlockersTaken(item.SectionId, allItems);

        int place = Array.FindIndex(sections, section => section.SectionId == item.SectionId);
        return !item.IsSequential || place == 0 || IsClaimed(sections[place - 1]);
    }

    private static bool AreBlockersTaken(int sectionId, IReadOnlyList<IOfferSection> allItems)
    {
        IOfferSection[] reachable =
            [.. GetReferencingBlockers(sectionId, allItems).Where(blocker => !IsPermanentlyUnreachable(blocker, allItems))];
        return reachable.Length > 0 && reachable.All(IsClaimed);
    }

    private static bool HasOpened(int sectionId, IReadOnlyList<IOfferSection> allItems) =>
        allItems.FirstOrDefault(item => item.SectionId == sectionId) is { } section
        && !IsClaimed(section) && !IsChoiceGroupLocked(section, allItems) && AreBlockersTaken(sectionId, allItems);
}
