namespace Kestrane.Server;

/// <summary>Neighbours collect cards too: they answer in their own time, and once a day one of them asks.</summary>
internal sealed class NeighbourCards(CardTrades trades, TimeProvider clock) : ILoginStep, IActionListener
{
    private const string DOCUMENT = "neighbour_cards";

    public void OnLogin(PlayerSession player, IDictionary<string, string> variables)
    {
        int today = ServerTime.DayOf(clock.GetUtcNow()).DayNumber;
        if (player.Read<int?>(DOCUMENT) == today)
            return;

        player.Write<int?>(DOCUMENT, today);
        trades.AskFor(player);
    }

    public void OnAction(PlayerSession player, PlayerAction action)
    {
        if (action is TurnPlayed)
            trades.Answer(player);
    }
}
