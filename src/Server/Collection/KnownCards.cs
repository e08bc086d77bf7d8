namespace Kestrane.Server;

/// <summary>Finds the cards that a player can get now: those of running sets that the player's game has loaded. The game can't show others.</summary>
internal sealed class KnownCards(Album album, Chase chase, CardSeasons seasons)
{
    private const string DOCUMENT = "card_sets";

    /// <summary>The sets that run for the player, whether the game has loaded them or not.</summary>
    public IEnumerable<CardSet> Running(PlayerSession player) => album.SetsOf(player).Concat(chase.SetsOf(player));

    public IEnumerable<CardSet> Sets(PlayerSession player)
    {
        if (album.OpenLately(player) == null)
            return [];

        List<string> told = Told(player) ?? [];
        return album.SetsOf(player).Concat(chase.Open(player) == null ? [] : chase.SetsOf(player)).Where(set => told.Contains(set.Id));
    }

    /// <summary>The ids of the sets that the player's game has loaded last; null if it has never had any. The result is shared.</summary>
    public static List<string>? Told(PlayerSession player) => player.See<List<string>>(DOCUMENT);

    /// <summary>Returns the sets that run for the player, which the game then shows. Without an album, the last ones stay known.</summary>
    public CardSet[] Tell(PlayerSession player)
    {
        if (album.Run(player) is not { } run)
            return [];

        seasons.Keep(player, run, chase.Run(player));
        CardSet[] sets = [.. Running(player)];
        List<string> told = [.. sets.Select(set => set.Id)];
        if (!told.SequenceEqual(Told(player) ?? []))
            player.Write(DOCUMENT, told);
        return sets;
    }
}
