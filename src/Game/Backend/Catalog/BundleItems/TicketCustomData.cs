namespace Kestrane.Tolvik;

/// <summary>A kind of card pack, as the card collection lists it. Its text is the custom data of the pack's catalog item.</summary>
public sealed class TicketCustomData
{
    public string? id;
    public string? item_id;
    public string? ticket_id;
    public List<Dictionary<string, object?>>? images;

    /// <summary>The number of cards in the pack.</summary>
    public int weight;

    public override string ToString() => Json.Write(new { Id = id, PackId = item_id, TickedID = ticket_id, Images = images, Weight = weight });
}
