using Kestrane.Tolvik;

namespace Kestrane.Server;

/// <summary>Something that a player has done. What kinds there are stands in the file "Kinds".</summary>
/// <param name="Counted">What missions count for this action.</param>
internal abstract record PlayerAction(params PlayerActionData[] Counted)
{
    /// <summary>Fields that listeners add to the answer to a turn.</summary>
    internal Dictionary<string, object> Reply { get; } = [];
}
