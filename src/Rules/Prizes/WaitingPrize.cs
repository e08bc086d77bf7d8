namespace Kestrane.Tolvik;

/// <summary>Something that the server has paid, or is about to, and that the player hasn't seen.</summary>
/// <param name="Id">The prize's id among all that wait for the player. Tickets have none: they wait until they are used.</param>
/// <param name="Source">The source of the prize, see <see cref="WaitingSources"/>.</param>
/// <param name="Level">The player's at that time, by which its currencies have grown.</param>
/// <param name="Prize">Chosen when it was paid; empty before that.</param>
/// <param name="IsPaid">The bank holds it.</param>
/// <param name="Place">Grows with each prize that the player gets. Prizes from before places were counted have 0.</param>
public sealed record WaitingPrize(
    string Id, string Source, int Level, PrizeBundle Prize = default, string MultipliersId = "", bool IsPaid = true, int Place = 0);

public static class WaitingSources
{
    public const string UNLOCK = "unlock", RUSH = "island_rush", TICKET = "ticket", WHEEL = "wheel", RAID = "raid", ALBUM = "album";

    /// <summary>Ids of what the collection has brought: a full set, the whole album, and what a chase has added to that.</summary>
    public const string WHOLE_ALBUM = "album", CHASE = "album_chase";

    public static string OfSet(string setId) => $"album_set_{setId}";
}
