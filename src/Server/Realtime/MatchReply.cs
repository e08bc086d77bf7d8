namespace Kestrane.Server;

/// <summary>The answer to a match request. The content becomes a JSON object; operations 0 and 137 have other meanings.</summary>
public sealed record MatchReply(long Operation, object Content);
