namespace Kestrane.Tolvik;

/// <summary>A prize that the player hasn't seen yet. The server has paid it, or will do so soon.</summary>
/// <param name="Id">The prize's id among all that wait for the player. Tickets have none, because they wait until they are used.</param>
/// <param name="Source">The source of the prize, see <see cref="WaitingSources"/>.</param>
/// <param name="Level">The player's level when the prize was paid. Its currencies are scaled by it.</param>
/// <param name="Prize">The prize or its backup, as the player got it; empty before it is paid.</param>
/// <param name="IsPaid">Whether the player's balances include the prize.</param>
/// <param name="Place">The prize's place in the order in which the player got them. Older prizes have 0.</param>
public sealed record WaitingPrize(
    string Id, string Source, int Level, PrizeBundle Prize = default, string MultipliersId = "", bool IsPaid = true, int Place = 0);

public static class WaitingSources
{
    public const string UNLOCK = "unlock", RUSH = "island_rush", TICKET = "ticket", WHEEL = "wheel", GUESSING = "guessing", RAID = "raid",
        ALBUM = "album";

    /// <summary>The ids of the collection's prizes: for the whole album, and for the part that a chase has added to it.</summary>
    public const string WHOLE_ALBUM = "album", CHASE = "album_chase";

    public static string OfSet(string setId) => $"album_set_{setId}";
}
