using System.Text.Json.Nodes;

namespace Kestrane.Server;

/// <summary>What a game asks of a match: the operation and its data.</summary>
public sealed record MatchRequest(long Operation, JsonObject Data);
