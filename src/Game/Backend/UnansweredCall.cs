namespace Kestrane.Tolvik;

/// <summary>A call that changes data, with everything that is needed to repeat it.</summary>
/// <param name="Key">The id by which the server recognizes repeats. Ids grow with time.</param>
/// <param name="Player">The player's id on the game server.</param>
/// <param name="Goods">See <see cref="CallKind.Goods"/>.</param>
internal sealed record UnansweredCall(string Key, string Player, string Procedure, string Payload, DateTimeOffset At, string Goods = "");
