using Kestrane.Tolvik;

namespace Kestrane.Server;

/// <summary>Something that a player has done. What kinds there are stands in the file "Kinds".</summary>
/// <param name="Counted">What missions count of it.</param>
internal abstract record PlayerAction(params PlayerActionData[] Counted)
{
    /// <summary>What listeners add to the answer that the game gets to a turn, by field.</summary>
    internal Dictionary<string, object> Reply { get; } = [];
}
