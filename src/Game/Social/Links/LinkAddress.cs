using System.Text.RegularExpressions;

namespace Kestrane.Tarnhold;

/// <summary>A link into the game, such as "furrowmint://invite/12ab". It comes from anybody.</summary>
/// <param name="Token">Letters, digits and hyphens: safe in files, logs and calls.</param>
/// <param name="Proof">That the player whose id is the token has shared the link. Empty for links of other kinds.</param>
internal sealed partial record LinkAddress(string Destination, string Token, string Proof = "")
{
    public override string ToString() => $"furrowmint://{Destination}/{Token}{(Proof == "" ? "" : $"?proof={Proof}")}";

    /// <summary>Missing when the text doesn't end with a link. What stands before it is the message that it was sent with.</summary>
    public static LinkAddress? Find(string text) =>
        Pattern().Match(text) is { Success: true } match ? new(match.Groups[1].Value, match.Groups[2].Value, match.Groups[3].Value) : null;

    [GeneratedRegex(@"(?:^|\s)furrowmint://([A-Za-z0-9]{1,20})/([A-Za-z0-9_-]{1,100})/?(?:\?proof=([0-9a-f]{1,64}))?\s*$")]
    private static partial Regex Pattern();
}
