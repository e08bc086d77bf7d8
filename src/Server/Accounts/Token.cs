using System.Text.Json.Serialization;

namespace Kestrane.Server;

/// <summary>What a token says. Both tokens of a login carry its id, so that a log-out ends them together.</summary>
internal sealed record Token(
    [property: JsonPropertyName("exp")] long Expires,
    [property: JsonPropertyName("iat")] long Issued,
    [property: JsonPropertyName("uid")] string Player,
    [property: JsonPropertyName("usn")] string Name,
    [property: JsonPropertyName("tid")] string Login,
    [property: JsonPropertyName("use")] string Use,
    [property: JsonPropertyName("vrs")] Dictionary<string, string> Variables)
{
    public const string ENTER = "enter";
    public const string REFRESH = "refresh";

    /// <summary>For the hosted account; nothing renews it, so it lasts as long as a refresh token.</summary>
    public const string HOSTED = "hosted";

    /// <summary>For the page on which players can delete their data.</summary>
    public const string DELETION = "deletion";

    /// <summary>For the loyalty program, and for renewing its tokens.</summary>
    public const string LOYALTY = "loyalty", LOYALTY_REFRESH = "loyalty_refresh";
}
