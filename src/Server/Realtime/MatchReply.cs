namespace Kestrane.Server;

/// <summary>The answer to a match request. The content is sent as a JSON object. Operations 0 and 137 are reserved.</summary>
public sealed record MatchReply(long Operation, object Content);
