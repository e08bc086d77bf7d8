namespace Kestrane.Tolvik;

/// <summary>Something the player did that missions may count.</summary>
/// <param name="Rarity">The rarity of a collected card.</param>
/// <param name="VcItem">The currency that was spent or collected.</param>
public sealed record PlayerActionData(PlayerActionType Type, long Amount, int? Rarity = null, string? VcItem = null);
