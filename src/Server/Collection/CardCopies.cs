namespace Kestrane.Server;

/// <summary>Who has how many of which card. They lie in the player's inventory, where the game counts them too.</summary>
internal static class CardCopies
{
    public static int Count(PlayerSession player, string card) => player.Read<OwnedItem>(OwnedItem.FEATURE, card)?.RemainingUses ?? 0;

    /// <summary>By card; only those that the player has.</summary>
    public static Dictionary<string, int> All(PlayerSession player) => player.ReadAll<OwnedItem>(OwnedItem.FEATURE)
        .Where(item => item.Value.ItemClass is Card.SEASONAL or Card.CHASE or Card.JOKER)
        .ToDictionary(item => item.Key, item => item.Value.RemainingUses ?? 0);

    /// <summary>None is no item.</summary>
    public static void Set(PlayerSession player, Card card, int copies) => player.Write(OwnedItem.FEATURE, card.Id,
        copies <= 0 ? null : new OwnedItem(card.Id, card.Id, card.Class, card.Name) { RemainingUses = copies });
}
