namespace Kestrane.Server;

/// <summary>Fills albums for those who want to see what follows.</summary>
internal sealed class AlbumCheats(Album album, Chase chase, EventCalendar calendar, TimeProvider clock)
{
    public void FillAlbum(PlayerSession player)
    {
        // Her game may not have asked for one yet.
        calendar.Begin(player, album.Id, clock.GetUtcNow(), isNewVisit: true);
        Fill(player, album.SetsOf(player));
    }

    public void FillChase(PlayerSession player) => Fill(player, chase.SetsOf(player));

    private static void Fill(PlayerSession player, IEnumerable<CardSet> sets)
    {
        CardSet[] filled = [.. sets];
        if (filled.Length == 0)
            throw Refusal.NotNow("Nothing runs that could be filled");

        foreach (Card card in filled.SelectMany(set => set.Cards).Where(card => CardCopies.Count(player, card.Id) == 0))
            CardCopies.Set(player, card, 1);
    }
}
