using System.Text.Json.Serialization;
using Kestrane.Tolvik;

namespace Kestrane.Server;

/// <summary>
/// Lists prizes that were paid but that players haven't seen. The game asks for the list at each start, shows the prizes, and has them
/// removed.
/// </summary>
internal sealed class WaitingPrizes(Every<IKeepsTickets> keepers, Catalog catalog)
{
    private const string DOCUMENT = "waiting_prize";

    public static WaitingPrize? Find(PlayerSession player, string id) => player.Read<WaitingPrize>(DOCUMENT, id);

    /// <summary>Adds the prize at the end of the list. One with the same id is replaced, and keeps its place.</summary>
    public static void Add(PlayerSession player, WaitingPrize prize)
    {
        Dictionary<string, WaitingPrize> waiting = player.ReadAll<WaitingPrize>(DOCUMENT);
        int place = waiting.TryGetValue(prize.Id, out WaitingPrize? replaced) ? replaced.Place
            : waiting.Values.Select(other => other.Place).DefaultIfEmpty().Max() + 1;
        player.Write(DOCUMENT, prize.Id, prize with { Place = place });
    }

    public static void Remove(PlayerSession player, string id) => player.Write<WaitingPrize>(DOCUMENT, id, null);

    /// <summary>
    /// Returns the waiting prizes, the oldest first, and then tickets that came without a prize. A prize whose ticket is used up is left out:
    /// the player has seen it, but the game closed before it could report that.
    /// </summary>
    [Procedure("GetWaitingPrizes")]
    public List<WaitingPrize> Get(PlayerSession player)
    {
        Dictionary<(IKeepsTickets Keeper, string Ticket), int> left = keepers
            .SelectMany(keeper => keeper.Left(player).Select(ticket => (Key: (keeper, ticket.Key), ticket.Value)))
            .ToDictionary(ticket => ticket.Key, ticket => ticket.Value);
        List<WaitingPrize> prizes = [];
        foreach (WaitingPrize prize in player.ReadAll<WaitingPrize>(DOCUMENT).Values
            .OrderBy(prize => prize.Place).ThenBy(prize => prize.Level).ToArray())
        {
            if (!prize.IsPaid || TakeTickets(left, prize))
                prizes.Add(prize);
            else
                Remove(player, prize.Id);
        }

        return
        [
            .. prizes,
            .. from ticket in left
               where catalog.Has(ticket.Key.Ticket)
               from _ in Enumerable.Range(0, ticket.Value)
               select new WaitingPrize("", WaitingSources.TICKET, player.Level, new PrizeBundle { bundle_id = ticket.Key.Ticket }),
        ];
    }

    /// <summary>Removes prizes that the player has seen. Those that aren't paid yet stay.</summary>
    [Procedure("StrikeWaitingPrizes")]
    public void Strike(PlayerSession player, StrikeRequest request)
    {
        // Goes by what waits and not by what is asked: all other players' calls wait meanwhile, and a request has room for thousands.
        HashSet<string> seen = [.. request.Ids ?? []];
        foreach ((string id, _) in player.ReadAll<WaitingPrize>(DOCUMENT).Where(prize => prize.Value.IsPaid && seen.Contains(prize.Key)))
            Remove(player, id);
    }

    /// <summary>
    /// Returns one of the keeper's tickets that is left over; null if there is none. Those of waiting prizes aren't, as the game uses them when it
    /// shows the prize.
    /// </summary>
    public string? FindLeftOver(PlayerSession player, IKeepsTickets keeper)
    {
        string?[] waiting =
        [
            .. from prize in player.ReadAll<WaitingPrize>(DOCUMENT).Values
               where prize.IsPaid
               from part in PartsOf(prize.Prize.bundle_id)
               select keeper.FindTicket(part),
        ];
        return keeper.Left(player).FirstOrDefault(ticket => ticket.Value > waiting.Count(id => id == ticket.Key)).Key;
    }

    /// <summary>Takes the prize's tickets from those that are left. Returns false if one is missing.</summary>
    private bool TakeTickets(Dictionary<(IKeepsTickets, string), int> left, WaitingPrize prize)
    {
        (IKeepsTickets, string)[] own =
        [
            .. from part in PartsOf(prize.Prize.bundle_id)
               from keeper in keepers
               where keeper.FindTicket(part) != null
               select (keeper, keeper.FindTicket(part)!),
        ];
        if (own.GroupBy(ticket => ticket).Any(same => left.GetValueOrDefault(same.Key) < same.Count()))
            return false;

        foreach ((IKeepsTickets, string) ticket in own)
            left[ticket]--;
        return true;
    }

    /// <summary>Returns the items of a prize. The list is empty if the content no longer has the prize.</summary>
    private IEnumerable<CatalogItem> PartsOf(string? item)
    {
        if (string.IsNullOrEmpty(item) || !catalog.Has(item))
            return [];

        return catalog.PartsOf(catalog[item]).SelectMany(part => part.ItemClass == Catalog.GIFT_CLASS ? PartsOf(Prizes.ContentOf(part)) : [part]);
    }

    internal sealed record StrikeRequest([property: JsonPropertyName("ids")] List<string>? Ids);
}
