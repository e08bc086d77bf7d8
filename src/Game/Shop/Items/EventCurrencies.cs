namespace Kestrane.Tolvik;

/// <summary>Currencies that buy only at certain offers, which show what the player has of them.</summary>
internal static class EventCurrencies
{
    private static readonly string[] ofMarkets = ["MA", "MB", "MC", "MD", "ME", "MF"];
    private static readonly string[] all = [.. ofMarkets, "AT", "BS"];

    public static bool AreCounted(string currency) => all.Contains(currency);

    /// <summary>That of a market, or nothing.</summary>
    public static string? Find(string currency) => ofMarkets.Contains(currency) ? currency : null;
}
