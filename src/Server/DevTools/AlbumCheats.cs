namespace Kestrane.Server;

/// <summary>Fills albums, so that developers can test what follows.</summary>
internal sealed class AlbumCheats(Album album, Chase chase, EventCalendar calendar, TimeProvider clock)
{
    public void FillAlbum(PlayerSession player) => Fill(player, album.SetsOf);

    public void FillChase(PlayerSession player) => Fill(player, chase.SetsOf);

    private void Fill(PlayerSession player, Func<PlayerSession, IEnumerable<CardSet>> setsOf)
    {
        // The player's game may not have asked for an album yet, and the chase needs one.
        calendar.Begin(player, album.Id, clock.GetUtcNow(), isNewVisit: true);
        CardSet[] filled = [.. setsOf(player)];
        if (filled.Length == 0)
            throw Refusal.NotNow("No event with cards runs now");

        foreach (Card card in filled.SelectMany(set => set.Cards).Where(card => CardCopies.Count(player, card.Id) == 0))
            CardCopies.Set(player, card, 1);
    }
}
