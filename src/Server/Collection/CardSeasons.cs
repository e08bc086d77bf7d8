namespace Kestrane.Server;

/// <summary>
/// Knows which season's cards each of a player's albums and chases has. It is the season in which they begin, and stays the same when the
/// calendar changes later: with other cards, the player's own would no longer count.
/// </summary>
internal sealed class CardSeasons(CardBook book, EventCalendar calendar) : ILoginStep
{
    private const string DOCUMENT = "card_seasons";

    public int Of(PlayerSession player, EventRun album) =>
        Read(player).Find(known => known.Run == album.ConfigId)?.Season ?? FindNext(player, book.AlbumOf, album.Season);

    public int OfChase(PlayerSession player, EventRun chase) => Find(player, chase)?.Season ?? FindNext(player, book.ChaseOf, chase.Season);

    /// <summary>Returns the sets of an album or a chase that begins in this season: those of the first one whose cards the player can't have.</summary>
    /// <param name="setsOf">Returns a season's sets for albums or for chases.</param>
    public IEnumerable<CardSet> Next(PlayerSession player, Func<int, IEnumerable<CardSet>> setsOf, int season) =>
        setsOf(FindNext(player, setsOf, season));

    /// <summary>
    /// The sets of the player's last albums, and of all chases in these. They count again if an album or a chase seemed to be over only because
    /// the machine's clock was wrong.
    /// </summary>
    public IEnumerable<CardSet> AllOf(PlayerSession player) =>
        Read(player).SelectMany(album => book.AlbumOf(album.Season).Concat(album.Chases.SelectMany(chase => book.ChaseOf(chase.Season))));

    /// <summary>Returns the cards of older albums and chases. Their ids tell: a set may be missing from the content only by mistake.</summary>
    public IEnumerable<string> FindOlder(PlayerSession player, IEnumerable<string> cards)
    {
        int[] last = [.. Read(player).SelectMany(album => album.Chases.Select(chase => chase.Season).Append(album.Season))];
        return cards.Where(card => card != Card.JOKER_ID && !Array.Exists(last, season => CardBook.IsOf(season, card)));
    }

    /// <summary>Stores the seasons of the album and the chase that run for the player now, before they can have any of their cards.</summary>
    public void Keep(PlayerSession player, EventRun album, EventRun? chase)
    {
        List<AlbumCards> albums = Read(player);
        AlbumCards present = albums.Find(known => known.Run == album.ConfigId) ?? new(album.ConfigId, Of(player, album), []);
        if (chase != null && Find(player, chase) == null)
            present = present with { Chases = [.. present.Chases, new(chase.Start, OfChase(player, chase))] };
        player.Write(DOCUMENT, albums.Where(known => known.Run != present.Run).Append(present).TakeLast(EventCalendar.RUNS_KEPT));
    }

    /// <summary>Stores the seasons of albums that began before seasons were stored, while the last one that the game has shown is the latest.</summary>
    public void OnLogin(PlayerSession player, IDictionary<string, string> variables)
    {
        if (Read(player) is { Count: > 0 } albums)
            player.Write(DOCUMENT, albums);
    }

    /// <summary>The last albums, the present one at the end.</summary>
    private List<AlbumCards> Read(PlayerSession player) => player.See<List<AlbumCards>>(DOCUMENT) ?? ReadFromCards(player);

    /// <summary>The chase that the player knows, also if a changed calendar has moved it by some days.</summary>
    private ChaseCards? Find(PlayerSession player, EventRun chase) => Read(player).SelectMany(album => album.Chases)
        .Where(known => (known.Start - chase.Start).Duration() < chase.End - chase.Start).MinBy(known => (known.Start - chase.Start).Duration());

    private int FindNext(PlayerSession player, Func<int, IEnumerable<CardSet>> setsOf, int season)
    {
        HashSet<string> known = [.. AllOf(player).Select(set => set.Id)];
        while (setsOf(season).Any(set => known.Contains(set.Id)))
            season++;
        return season;
    }

    /// <summary>
    /// Finds the seasons of albums that began before these were stored. Only cards say them, because the calendar may have changed since:
    /// the present album has the sets that the game has shown last, and those before it have the player's other cards.
    /// </summary>
    private List<AlbumCards> ReadFromCards(PlayerSession player)
    {
        if (KnownCards.Told(player) is not { } told || calendar.Find(player, Album.ID, player.LastSeen) is not { } present)
            return [];

        ILookup<bool, int> shown = told.Select(book.FindSet).OfType<CardSet>().ToLookup(set => set.IsOfChase, set => CardBook.SeasonOf(set.Id));
        ILookup<bool, int> owned = CardCopies.All(player).Keys.Select(book.Find).OfType<Card>().Where(card => !card.IsJoker)
            .ToLookup(card => card.IsOfChase, card => CardBook.SeasonOf(card.SetId));

        // The player's last visit was during the chase that the game has shown.
        List<ChaseCards> chases =
            [.. owned[true].Distinct().Select(season => new ChaseCards(shown[true].Contains(season) ? player.LastSeen : default, season))];
        EventRun[] runs = [present, .. calendar.FindOthers(player, Album.ID).OrderByDescending(run => run.Start)];
        return
        [
            .. shown[false].Concat(owned[false].OrderDescending()).Distinct()
                .Select((season, place) => new AlbumCards(runs.ElementAtOrDefault(place)?.ConfigId ?? "", season, place == 0 ? chases : []))
                .Reverse(),
        ];
    }

    /// <param name="Run">The album's run, by its <see cref="EventRun.ConfigId"/>.</param>
    internal sealed record AlbumCards(string Run, int Season, List<ChaseCards> Chases);

    internal sealed record ChaseCards(DateTimeOffset Start, int Season);
}
