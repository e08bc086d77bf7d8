namespace Kestrane.Server;

/// <summary>Counts a feature's tickets. Prizes bring them, and the player uses them one by one.</summary>
internal sealed class Tickets(string feature)
{
    public void Add(PlayerSession player, string id) => player.Write(feature, id, Count(player, id) + 1);

    /// <summary>Uses up a ticket. Returns false if there is none.</summary>
    public bool Use(PlayerSession player, string id)
    {
        int left = Count(player, id) - 1;
        if (left >= 0)
            player.Write(feature, id, left);
        return left >= 0;
    }

    /// <summary>Returns the remaining tickets, each with its number.</summary>
    public IEnumerable<KeyValuePair<string, int>> All(PlayerSession player) => player.ReadAll<int>(feature).Where(tickets => tickets.Value > 0);

    public bool Has(PlayerSession player, string id) => Count(player, id) > 0;

    private int Count(PlayerSession player, string id) => player.Read<int>(feature, id);
}
