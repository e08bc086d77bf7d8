using Kestrane.Tolvik;

namespace Kestrane.Server;

/// <summary>An action of a player. The file "Kinds" lists all kinds.</summary>
/// <param name="Counted">What missions count for this action.</param>
internal abstract record PlayerAction(params PlayerActionData[] Counted)
{
    /// <summary>Fields that listeners add to the answer to a turn.</summary>
    internal Dictionary<string, object> Reply { get; } = [];
}
