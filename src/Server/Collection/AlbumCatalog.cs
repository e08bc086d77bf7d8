namespace Kestrane.Server;

/// <summary>
/// Finds the cards that a player's game can need before its next start: those of the running album, or of the one that may begin now, and
/// those of a chase that may begin meanwhile.
/// </summary>
internal sealed class AlbumCatalog(
    Album album, Chase chase, CardBook book, CardSeasons seasons, EventCalendar calendar, TimeProvider clock)
{
    /// <summary>The longest time between the game's start and its question for the album.</summary>
    private static readonly TimeSpan start = TimeSpan.FromHours(1);

    public IEnumerable<CatalogItem> For(PlayerSession player)
    {
        int season = calendar.SeasonOf(clock.GetUtcNow());
        IEnumerable<CardSet> sets = album.SetsOf(player).Concat(chase.SetsOf(player)).Concat(FindNext(book.ChaseOf));
        if (album.Run(player) is not { } run || run.End < clock.GetUtcNow() + start)
            sets = sets.Concat(FindNext(book.AlbumOf));

        return book.Describe(sets.DistinctBy(set => set.Id));

        IEnumerable<CardSet> FindNext(Func<int, IEnumerable<CardSet>> setsOf) =>
            seasons.Next(player, setsOf, season).Concat(seasons.Next(player, setsOf, season + 1));
    }
}
