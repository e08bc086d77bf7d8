using Nakama;

namespace Kestrane.Tolvik;

/// <summary>Both halves of a login that is in force: the hosted account's, and the game server's.</summary>
/// <param name="sessionVars">What the game server sends along, such as "player_level".</param>
public sealed record LoginResult(HostedLogin playfabResult, IDictionary<string, string> sessionVars, IApiAccount account);
