/*
 * Handles the game's report that a market is sold out, and declares the six markets. The request
 * names a market by its id, and Market.Complete then checks the stalls before it closes anything.
 */
using System.Text.Json.Serialization;

namespace Kestrane.Server;

/// <summary>Closes a market in which the player has bought everything.</summary>
internal sealed class Markets(TimedEvents events)
{
    /// <summary>
    /// An unknown id is ignored without an error. While a stall still has something for the player,
    /// the call changes nothing, so a premature report does no harm.
    /// </summary>
    [Procedure("CompleteMes")]
    public void Complete(PlayerSession player, CompleteRequest request) =>
        events.All.OfType<Market>().FirstOrDefault(market => market.Id == request.Id)?.Complete(player);

    internal sealed record CompleteRequest([property: JsonPropertyName("liveopsId")] string Id);
}

internal sealed class MarketA(EventFrame frame, Every<IMarketStall> stalls) : Market(frame, stalls, 'A', Currencies.MARKET_A);

internal sealed class MarketB(EventFrame frame, Every<IMarketStall> stalls) : Market(frame, stalls, 'B', Currencies.MARKET_B);

internal sealed class MarketC(EventFrame frame, Every<IMarketStall> stalls) : Market(frame, stalls, 'C', Currencies.MARKET_C);

internal sealed class MarketD(EventFrame frame, Every<IMarketStall> stalls) : Market(frame, stalls, 'D', Currencies.MARKET_D);

internal sealed class MarketE(EventFrame frame, Every<IMarketStall> stalls) : Market(frame, stalls, 'E', Currencies.MARKET_E);

internal sealed class MarketF(EventFrame frame, Every<IMarketStall> stalls) : Market(frame, stalls, 'F', Currencies.MARKET_F);
