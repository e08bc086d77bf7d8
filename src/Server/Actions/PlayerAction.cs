namespace Kestrane.Server;

/// <summary>Something that a player has done. What kinds there are stands in the file "Kinds".</summary>
internal abstract record PlayerAction
{
    /// <summary>What listeners add to the answer that the game gets to a turn, by field.</summary>
    internal Dictionary<string, object> Reply { get; } = [];
}
