namespace Kestrane.Server;

/// <summary>Counts the players' cards. They are stored in the player's inventory, where the game counts them too.</summary>
internal static class CardCopies
{
    public static int Count(PlayerSession player, string card) => player.Read<OwnedItem>(OwnedItem.FEATURE, card)?.RemainingUses ?? 0;

    /// <summary>The number of copies by card, without cards that the player doesn't have.</summary>
    public static Dictionary<string, int> All(PlayerSession player) => player.ReadAll<OwnedItem>(OwnedItem.FEATURE)
        .Where(item => item.Value.ItemClass is Card.SEASONAL or Card.CHASE or Card.JOKER)
        .ToDictionary(item => item.Key, item => item.Value.RemainingUses ?? 0);

    /// <summary>Stores the number of copies. With 0 copies, the item is removed.</summary>
    public static void Set(PlayerSession player, Card card, int copies) => player.Write(OwnedItem.FEATURE, card.Id,
        copies <= 0 ? null : new OwnedItem(card.Id, card.Id, card.Class, card.Name) { RemainingUses = copies });
}
