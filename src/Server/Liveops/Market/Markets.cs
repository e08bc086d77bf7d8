using System.Text.Json.Serialization;

namespace Kestrane.Server;

/// <summary>Closes a market in which the player has bought everything.</summary>
internal sealed class Markets(TimedEvents events)
{
    [Procedure("CompleteMes")]
    public void Complete(PlayerSession player, CompleteRequest request) =>
        events.All.OfType<Market>().FirstOrDefault(market => market.Id == request.Id)?.Complete(player);

    internal sealed record CompleteRequest([property: JsonPropertyName("liveopsId")] string Id);
}

internal sealed class MarketA(EventFrame frame, Features features) : Market(frame, features, 'A');

internal sealed class MarketB(EventFrame frame, Features features) : Market(frame, features, 'B');

internal sealed class MarketC(EventFrame frame, Features features) : Market(frame, features, 'C');

internal sealed class MarketD(EventFrame frame, Features features) : Market(frame, features, 'D');

internal sealed class MarketE(EventFrame frame, Features features) : Market(frame, features, 'E');

internal sealed class MarketF(EventFrame frame, Features features) : Market(frame, features, 'F');
