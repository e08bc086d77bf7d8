using System.Text.Json;
using System.Text.Json.Serialization;

namespace Kestrane.Server;

/// <summary>Stores packs from prizes. The game opens them one by one, at its next start at the latest.</summary>
internal sealed class CardPacks(CardBook book, KnownCards known, CardGains gains, Catalog catalog) : IItemReceiver, IKeepsTickets
{
    public const string TICKET = "PackTicket";

    /// <summary>The document that counts packs in a row without a new card.</summary>
    private const string DULL = "dull_packs";

    private static readonly Tickets packs = new("pack_tickets");

    [Procedure("GetAllCardPackTypes")]
    public List<PackType> GetTypes(PlayerSession _) =>
    [
        .. from item in catalog.Items
           where item.ItemClass == TICKET
           let ticket = Read(item)
           select new PackType(TICKET, ticket.PackId, item.ItemId, ticket.Images, book.Rules.Packs.GetValueOrDefault(ticket.PackId)),
    ];

    [Procedure("GrantCardPack")]
    public List<string> Open(PlayerSession player, PackRequest request) => Transactions.Once(player, request.TransactionId, () =>
    {
        if (!book.Rules.Packs.ContainsKey(request.PackId) || !packs.Use(player, request.PackId))
            throw Refusal.NotNow("The player has no such pack");
        if (!known.Sets(player).Any())
            throw Refusal.NotNow("There is no album");

        return Open(player, request.PackId);
    });

    public void Receive(PlayerSession player, CatalogItem item)
    {
        if (item.ItemClass == TICKET)
            packs.Add(player, Read(item).PackId);
        else if (book.Find(item.ItemId) is { } card)
            gains.Give(player, card);
    }

    /// <summary>The player's packs that are still to be opened.</summary>
    public IEnumerable<KeyValuePair<string, int>> Left(PlayerSession player) =>
        packs.All(player).Where(pack => book.Rules.Packs.ContainsKey(pack.Key) && catalog.Has(pack.Key));

    public string? FindTicket(CatalogItem part) => part.ItemClass == TICKET ? Read(part).PackId : null;

    private List<string> Open(PlayerSession player, string pack)
    {
        int dull = player.Read<int>(DULL);
        var draw = new CardDraw(book.Rules, book.Joker, [.. known.Sets(player).SelectMany(set => set.Cards)], CardCopies.All(player));
        List<Card> cards = draw.Open(pack, isNew: dull >= book.Rules.DullPacks[pack], player.Luck("packs"));
        player.Write(DULL, cards.Exists(draw.IsFirst) ? 0 : dull + 1);
        gains.Give(player, cards);
        return [.. cards.Select(card => card.Id)];
    }

    private static Ticket Read(CatalogItem item) => item.ReadData<Ticket>();

    internal sealed record Ticket(string PackId, JsonElement Images);

    internal sealed record PackType(
        [property: JsonPropertyName("id")] string Id, [property: JsonPropertyName("item_id")] string PackId,
        [property: JsonPropertyName("ticket_id")] string TicketId, [property: JsonPropertyName("images")] JsonElement Images,
        [property: JsonPropertyName("weight")] int Cards);

    internal sealed record PackRequest(
        [property: JsonPropertyName("pack_id")] string PackId, [property: JsonPropertyName("transaction_id")] string TransactionId);
}
