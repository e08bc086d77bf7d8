namespace Kestrane.Tolvik;

/// <summary>Decides which actions count for a mission. Its text is the id of missions that have no other.</summary>
public interface IMissionDefinition
{
    PlayerActionType Type { get; }

    bool IsMatchingPlayerAction(PlayerActionData action);

    Dictionary<string, object?> ToDictionary();
}
