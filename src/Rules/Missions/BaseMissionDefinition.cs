/*
 * Matches actions by type alone; derived definitions run this check first, then add their own
 * condition, and extend its map.
 */
namespace Kestrane.Tolvik;

/// <summary>Counts one kind of action.</summary>
public class BaseMissionDefinition(PlayerActionType type) : IMissionDefinition
{
    public virtual PlayerActionType Type => type;

    public override string ToString() => Type.ToString();

    public virtual bool IsMatchingPlayerAction(PlayerActionData action) => action.Type == Type;

    public virtual Dictionary<string, object?> ToDictionary() => new() { ["type"] = Type.ToString() };
}
