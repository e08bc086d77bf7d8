/*
 * Each method hands Report a failure name, a delegate that makes the call, and often details with
 * the ids involved. The two methods that fetch data use AskProcedure and parse its JSON text; the
 * others use CallProcedure. Collecting, opening a pack and using a joker also send a new
 * transaction id, while asking for or sending a card passes a CallKind text made of the card and
 * the friend.
 */
namespace Kestrane.Tolvik;

/// <summary>Calls for cards, packs and trades. All values are sent as texts.</summary>
public sealed partial class Client
{
    /// <summary>
    /// The text says "from" here and "for" in SendCard, so card c1 and friend p2 give "c1 from p2"
    /// or "c1 for p2", and the two directions stay distinct.
    /// </summary>
    public Task RequestCard(string setId, string cardId, string receiverUserId) => Report(
        "RequestAlbumCard_failed",
        () => CallProcedure(
            "RequestAlbumCard", new { set_id = setId, card_id = cardId, receiver_user_id = receiverUserId },
            CallKind.WishFor($"{cardId} from {receiverUserId}")),
        details: $" | setId: {setId}, cardId: {cardId}");

    public Task SendCard(string setId, string cardId, string receiverUserId) => Report(
        "SendAlbumCard_failed",
        () => CallProcedure(
            "SendAlbumCard", new { set_id = setId, card_id = cardId, receiver_user_id = receiverUserId },
            CallKind.WishFor($"{cardId} for {receiverUserId}")),
        details: $" | setId={setId}, cardId={cardId}, receiverUserId={receiverUserId}");

    /// <summary>
    /// A reply that reads as null throws inside the delegate, so it fails like the call itself and
    /// callers never receive null.
    /// </summary>
    public Task<CollectionData> FetchCollection() => Report(
        "FetchCollection_failed",
        async () => Json.Read<CollectionData>(await AskProcedure("GetCollection", "")) ?? throw new FormatException("The collection is empty."));

    public Task CollectCard(string cardId, string senderUserId) => Report(
        "CollectCard_failed",
        () => CallProcedure("CollectAlbumCard", new { card_id = cardId, sender_user_id = senderUserId, transaction_id = NewTransaction() }),
        details: $" | card_id: {cardId}");

    /// <summary>Takes a treasure back from the player.</summary>
    public Task RevokeCollectable(string itemId, string version) => Report(
        "RevokeCollectable_failed",
        () => CallProcedure("RevokeCollectable", new { ItemId = itemId, CatalogVersion = version }),
        details: $" | itemId: {itemId}, version: {version}");

    /// <summary>Opens a pack that the player has won, and returns the ids of its cards.</summary>
    public Task<string[]> GrantCardChest(string itemId)
    {
        // Made before the delegate, because the request and the failure details must name the same
        // id.
        string transactionId = NewTransaction();
        // A null reply becomes an empty array, so callers can loop over the ids without a check.
        return Report(
            "GrantCardChest_failed",
            async () => Json.Read<string[]>(await CallProcedure(
                "GrantCardPack", new { pack_id = itemId, transaction_id = transactionId }, CallKind.PurchaseOf(itemId))) ?? [],
            details: $" | itemId={itemId}, transactionId={transactionId}");
    }

    public Task ReCompleteAlbum() => Report("ReCompleteAlbum_failed", () => CallProcedure("ReCompleteAlbum", ""));

    /// <summary>
    /// Unlike FetchCollection, a null reply isn't an error here: it gives an empty list.
    /// </summary>
    public Task<List<TicketCustomData>> GetCardPacksData() => Report(
        "GetAllCardPackTypes_failed",
        async () => Json.Read<List<TicketCustomData>>(await AskProcedure("GetAllCardPackTypes", "")) ?? []);

    /// <summary>Exchanges a joker for another card.</summary>
    public Task ConsumeCard(string consumableCardId, string cardIdToGiveAfterConsumption) => Report(
        "ConsumeCard_failed",
        () => CallProcedure("UseJoker", new
        {
            selected_card_id = cardIdToGiveAfterConsumption,
            joker_card_item_id = consumableCardId,
            transaction_id = NewTransaction()
        }, CallKind.PurchaseOf($"{cardIdToGiveAfterConsumption} for {consumableCardId}")),
        details: $" | consumableCardId: {consumableCardId}, cardIdToGiveAfterConsumption: {cardIdToGiveAfterConsumption}");

    private static string NewTransaction() => Guid.NewGuid().ToString();
}
