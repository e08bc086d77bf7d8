namespace Kestrane.Tolvik;

/// <summary>A message from a match.</summary>
/// <param name="Text">The text of a JSON object.</param>
public sealed record MatchState(long OpCode, string Text);
