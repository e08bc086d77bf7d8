namespace Kestrane.Server;

/// <summary>Finds the cards that a player can get now: those of running sets that the player's game has loaded. The game can't show others.</summary>
internal sealed class KnownCards(Album album, Chase chase)
{
    private const string DOCUMENT = "card_sets";

    /// <summary>The sets that run for the player, whether the game has loaded them or not.</summary>
    public IEnumerable<CardSet> Running(PlayerSession player) => album.SetsOf(player).Concat(chase.SetsOf(player));

    public IEnumerable<CardSet> Sets(PlayerSession player)
    {
        if (album.OpenLately(player) == null)
            return [];

        List<string> told = player.See<List<string>>(DOCUMENT) ?? [];
        return album.SetsOf(player).Concat(chase.Open(player) == null ? [] : chase.SetsOf(player)).Where(set => told.Contains(set.Id));
    }

    public static void Tell(PlayerSession player, IEnumerable<CardSet> sets)
    {
        List<string> told = [.. sets.Select(set => set.Id)];
        if (!told.SequenceEqual(player.Read<List<string>>(DOCUMENT) ?? []))
            player.Write(DOCUMENT, told);
    }
}
