using System.Text.Json.Serialization;
using Kestrane.Tolvik;

namespace Kestrane.Server;

/// <summary>
/// The one list of what players were paid and haven't seen. The game asks for it at each start, shows what is on it, and has it struck off. So
/// nobody has to find out anew what was given.
/// </summary>
internal sealed class WaitingPrizes(Every<IKeepsTickets> keepers, Catalog catalog)
{
    private const string DOCUMENT = "waiting_prize";

    public static WaitingPrize? Find(PlayerSession player, string id) => player.Read<WaitingPrize>(DOCUMENT, id);

    /// <summary>In place of the one with the same id, if there is one.</summary>
    public static void Add(PlayerSession player, WaitingPrize prize) => player.Write(DOCUMENT, prize.Id, prize);

    public static void Remove(PlayerSession player, string id) => player.Write<WaitingPrize>(DOCUMENT, id, null);

    /// <summary>The oldest first, and tickets that came with none of them at the end.</summary>
    [Procedure("GetWaitingPrizes")]
    public List<WaitingPrize> Get(PlayerSession player)
    {
        WaitingPrize[] prizes = [.. player.ReadAll<WaitingPrize>(DOCUMENT).Values.OrderBy(prize => prize.Level).ThenBy(prize => prize.Id, StringComparer.Ordinal)];
        CatalogItem[] parts = [.. prizes.Where(prize => prize.IsPaid).SelectMany(prize => PartsOf(prize.Prize.bundle_id))];
        return
        [
            .. prizes,
            .. from keeper in keepers
               from ticket in keeper.Left(player)
               let isShownWithPrize = parts.Count(part => keeper.FindTicket(part) == ticket.Key)
               from _ in Enumerable.Range(0, Math.Max(0, ticket.Value - isShownWithPrize))
               select new WaitingPrize("", WaitingSources.TICKET, player.Level, new PrizeBundle { bundle_id = ticket.Key }),
        ];
    }

    /// <summary>The player has seen them. What isn't paid yet stays.</summary>
    [Procedure("StrikeWaitingPrizes")]
    public void Strike(PlayerSession player, StrikeRequest request)
    {
        foreach (string id in request.Ids ?? [])
        {
            if (Find(player, id) is { IsPaid: true })
                Remove(player, id);
        }
    }

    /// <summary>The content may have changed since the prize was given.</summary>
    private IEnumerable<CatalogItem> PartsOf(string? item)
    {
        if (string.IsNullOrEmpty(item) || !catalog.Has(item))
            return [];

        return catalog[item].Bundle.BundledItems.Where(catalog.Has).Select(id => catalog[id])
            .SelectMany(part => part.ItemClass == Catalog.GIFT_CLASS ? PartsOf(Prizes.ContentOf(part)) : [part]);
    }

    internal sealed record StrikeRequest([property: JsonPropertyName("ids")] List<string>? Ids);
}
