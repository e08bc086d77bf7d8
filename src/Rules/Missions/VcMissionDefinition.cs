namespace Kestrane.Tolvik;

/// <summary>Counts the amounts of one currency that the player spends or collects.</summary>
public sealed class VcMissionDefinition(PlayerActionType type, string? currency) : BaseMissionDefinition(type)
{
    public string? VcItem => currency;

    public override string ToString() => $"{Type}_{VcItem}";

    public override bool IsMatchingPlayerAction(PlayerActionData action) => base.IsMatchingPlayerAction(action) && action.VcItem == VcItem;

    public override Dictionary<string, object?> ToDictionary() => new(base.ToDictionary()) { ["vc_item"] = VcItem };
}
