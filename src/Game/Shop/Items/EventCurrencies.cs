using static Kestrane.Currencies;

namespace Kestrane.Tolvik;

/// <summary>Currencies that only certain offers take. These offers show the player's balance of them.</summary>
internal static class EventCurrencies
{
    private static readonly string[] ofMarkets = [MARKET_A, MARKET_B, MARKET_C, MARKET_D, MARKET_E, MARKET_F];
    private static readonly string[] all = [.. ofMarkets, ANIMAL_TOKENS, BLUE_STARS];

    public static bool AreCounted(string currency) => all.Contains(currency);

    /// <summary>The currency itself if it belongs to a market, otherwise null.</summary>
    public static string? Find(string currency) => ofMarkets.Contains(currency) ? currency : null;
}
