namespace Kestrane.Tolvik;

/// <summary>An action of the player, as missions count it.</summary>
/// <param name="Rarity">The rarity of a collected card.</param>
/// <param name="VcItem">The currency that was spent or collected.</param>
public sealed record PlayerActionData(PlayerActionType Type, long Amount, int? Rarity = null, string? VcItem = null);
