using System.Text.RegularExpressions;

namespace Kestrane.Tarnhold;

/// <summary>A link into the game, such as "furrowmint://invite/12ab". Links come from outside, so only safe characters are accepted.</summary>
/// <param name="Token">Letters, digits, hyphens and underscores only: safe in file names, logs and server calls.</param>
/// <param name="Proof">Proves that the player whose id is the token has shared the link. Empty for other types of links.</param>
internal sealed partial record LinkAddress(string Destination, string Token, string Proof = "")
{
    public override string ToString() => $"furrowmint://{Destination}/{Token}{(Proof == "" ? "" : $"?proof={Proof}")}";

    /// <summary>Finds a link at the end of a text, such as a copied invitation. Null when there is none.</summary>
    public static LinkAddress? Find(string text) =>
        Pattern().Match(text) is { Success: true } match ? new(match.Groups[1].Value, match.Groups[2].Value, match.Groups[3].Value) : null;

    [GeneratedRegex(@"(?:^|\s)furrowmint://([A-Za-z0-9]{1,20})/([A-Za-z0-9_-]{1,100})/?(?:\?proof=([0-9a-f]{1,64}))?\s*$")]
    private static partial Regex Pattern();
}
