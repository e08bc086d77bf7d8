namespace Kestrane.Tolvik;

/// <summary>What the server tells in a match.</summary>
/// <param name="Text">The text of a JSON object.</param>
public sealed record MatchState(long OpCode, string Text);
