namespace Kestrane.Tolvik;

/// <summary>Counts cards of one rarity, or all cards if the rarity is below 1.</summary>
public sealed class CardMissionDefinition(PlayerActionType type, int rarity) : BaseMissionDefinition(type)
{
    public int Rarity => rarity;

    public override string ToString() => Rarity < 1 ? base.ToString() : $"{Type}_{Rarity}";

    public override bool IsMatchingPlayerAction(PlayerActionData action) =>
        base.IsMatchingPlayerAction(action) && (Rarity < 1 || action.Rarity == Rarity);

    public override Dictionary<string, object?> ToDictionary() => new(base.ToDictionary()) { ["rarity"] = Rarity };
}
