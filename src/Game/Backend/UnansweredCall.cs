namespace Kestrane.Tolvik;

/// <summary>A call that changes something, as it has to be sent again.</summary>
/// <param name="Key">By which the server knows it; keys grow with time.</param>
/// <param name="Player">For whom it was made, by the id on the game server.</param>
internal sealed record UnansweredCall(string Key, string Player, string Procedure, string Payload, DateTimeOffset At);
