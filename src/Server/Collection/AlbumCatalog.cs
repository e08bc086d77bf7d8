namespace Kestrane.Server;

/// <summary>
/// Finds the cards that a player's game can need before its next start: those of the running album, or of those that may run from now on, and
/// those of a chase that may begin meanwhile.
/// </summary>
internal sealed class AlbumCatalog(
    Album album, Chase chase, CardBook book, CardSeasons seasons, EventCalendar calendar, TimeProvider clock)
{
    /// <summary>The longest time between the game's start and its question for the album.</summary>
    private static readonly TimeSpan start = TimeSpan.FromHours(1);

    public IEnumerable<CatalogItem> For(PlayerSession player)
    {
        DateTimeOffset now = clock.GetUtcNow();
        int season = calendar.SeasonOf(now);
        IEnumerable<CardSet> sets = album.SetsOf(player).Concat(chase.SetsOf(player)).Concat(FindNext(book.ChaseOf));

        // Another album begins, or an earlier one goes on because the machine's clock was wrong.
        if (album.Run(player) is not { } run || now < run.Start || run.End < now + start)
            sets = sets.Concat(seasons.AllOf(player)).Concat(FindNext(book.AlbumOf));

        return book.Describe(sets.DistinctBy(set => set.Id));

        IEnumerable<CardSet> FindNext(Func<int, IEnumerable<CardSet>> setsOf) =>
            seasons.Next(player, setsOf, season).Concat(seasons.Next(player, setsOf, season + 1));
    }
}
