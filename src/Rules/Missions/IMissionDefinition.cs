namespace Kestrane.Tolvik;

/// <summary>Decides which actions count for a mission. Its text is the mission's id where it has no other.</summary>
public interface IMissionDefinition
{
    PlayerActionType Type { get; }

    bool IsMatchingPlayerAction(PlayerActionData action);

    Dictionary<string, object?> ToDictionary();
}
