/*
 * Adds two things to a shop item: whether it may share the screen with others, and the address of
 * its movement animation. Both are taken from the record at construction; stock, timers and prices
 * stay with ShopItem.
 */
namespace Kestrane.Tolvik;

/// <summary>An offer that moves over the screen beside what the player does.</summary>
public sealed class FloatingOfferItem(ServerStoreItem record, CatalogItem? catalogItem, GameHost host, CancellationToken untilClosed = default)
    : ShopItem(record, catalogItem, host, untilClosed)
{
    private readonly Dictionary<string, object?> dynamicAnimations = new()
    {
        ["id"] = "movement_animation_address",
        ["address"] = record.movement_animation_address,
    };

    public bool CanDisplayWithOthers { get; } = record.can_display_with_others;

    /// <summary>
    /// Copies the base entries first, so a key repeated here would replace the base value.
    /// </summary>
    public override Dictionary<string, object?> ToDictionary() => new(base.ToDictionary())
    {
        ["can_display_with_others"] = CanDisplayWithOthers,
        ["dynamic_animations"] = dynamicAnimations,
    };
}
