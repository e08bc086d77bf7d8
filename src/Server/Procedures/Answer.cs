namespace Kestrane.Server;

/// <summary>How a call ended: a payload with status 200 (and the operation of a match), or a refusal's message with its status and code.</summary>
internal sealed record Answer(int Status, string Text, long Code = 0);
