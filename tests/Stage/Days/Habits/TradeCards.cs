/*
 * Act first asks a friend for a missing card, then searches the inbox for a trade and hands the
 * first one to CardTrades. The calls are asynchronous, so Wait keeps the game running until each
 * has completed. lastVisit is set before the first call, so a failed one isn't repeated in the
 * same visit.
 */
using Kestrane.Tarnhold;
using Kestrane.Tolvik;

namespace Kestrane.Stage;

/// <summary>Once in each visit asks a friend for a missing card, and takes the cards that friends have sent.</summary>
internal sealed class TradeCards : IHabit
{
    private DateTimeOffset lastVisit;

    public int Place => 40;

    public string? Act(SimulatedPlayer player)
    {
        CardsCollection cards = player.Managers.Features.Get<CardsCollection>();
        if (player.EndOfVisit == lastVisit || player.Now >= player.EndOfVisit || player.Player.friendsInfo.Count == 0
            || player.Board.IsTurnInProgress || !player.Managers.Features.Get<CollectionManager>().IsAvailable())
            return null;

        lastVisit = player.EndOfVisit;
        CardTrades trades = player.Managers.Features.Get<CardTrades>();
        OtherPlayerInfo friend = player.Player.friendsInfo.Values.First();
        // A card for which this friend already has a pending request is passed over; if no card is
        // left, nothing is asked.
        if (cards.Cards.FirstOrDefault(card => card.Count == 0 && card.Id == Tolvik.Card.SEASONAL
            && trades.IsAskValid(card) && !card.PendingTradeExists("ask", friend.Id!)) is { } missing)
            Wait(player, missing.RequestAndSaveTrade(friend));

        // FindGift fills this variable while Wait runs. It stays null if the call fails or no
        // entry has the right type.
        InboxServerEntry? gift = null;
        Wait(player, FindGift());
        if (gift == null)
            return "a look at what friends need";

        trades.OnItemTapped(gift.id, trades.PayloadProvider.GetPayload(gift));
        player.Game.Run(1f);
        return "a trade";

        async Task FindGift()
        {
            InboxServerData inbox = await player.Managers.Features.Get<EventFrame>().Client.GetInboxServerData();
            gift = inbox.Entries?.FirstOrDefault(entry => entry.entry_type == trades.PayloadType);
        }
    }

    /// <summary>Waits for a call, and ignores its failure, as it may be a simulated fault.</summary>
    private static void Wait(SimulatedPlayer player, Task call)
    {
        player.Game.RunUntil(() => call.IsCompleted, 120f);
        // Reading the exception marks it as observed; it is null after a success.
        _ = call.Exception;
    }
}
