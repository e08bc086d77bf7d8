using Nakama;

namespace Kestrane.Tolvik;

/// <summary>The results of both logins: to the hosted account, and to the game server.</summary>
/// <param name="sessionVars">Variables from the game server, such as "player_level".</param>
public sealed record LoginResult(HostedLogin playfabResult, IDictionary<string, string> sessionVars, IApiAccount account);
