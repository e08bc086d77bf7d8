using System.Text.Json.Serialization;

namespace Kestrane.Server;

/// <summary>The content of a token. Both tokens of a login carry its id, so that a log-out ends them together.</summary>
/// <param name="Round">The player's round of logins, which a new passphrase ends: see <see cref="Logins.EndOthers"/>.</param>
internal sealed record Token(
    [property: JsonPropertyName("exp")] long Expires,
    [property: JsonPropertyName("iat")] long Issued,
    [property: JsonPropertyName("uid")] string Player,
    [property: JsonPropertyName("usn")] string Name,
    [property: JsonPropertyName("tid")] string Login,
    [property: JsonPropertyName("use")] string Use,
    [property: JsonPropertyName("vrs")] Dictionary<string, string> Variables,
    [property: JsonPropertyName("rnd")] long Round = 0)
{
    public const string ENTER = "enter";
    public const string REFRESH = "refresh";

    /// <summary>The use of tokens for the hosted account. Nothing renews them, so they last as long as a refresh token.</summary>
    public const string HOSTED = "hosted";

    /// <summary>The uses of the loyalty program's tokens, and of those that renew them.</summary>
    public const string LOYALTY = "loyalty", LOYALTY_REFRESH = "loyalty_refresh";
}
