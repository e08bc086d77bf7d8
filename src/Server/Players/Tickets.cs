namespace Kestrane.Server;

/// <summary>What prizes have brought to be used up one by one, by its id.</summary>
/// <param name="feature">Whose they are.</param>
internal sealed class Tickets(string feature)
{
    public void Add(PlayerSession player, string id) => player.Write(feature, id, Count(player, id) + 1);

    /// <summary>Uses one up; false when there is none.</summary>
    public bool Use(PlayerSession player, string id)
    {
        int left = Count(player, id) - 1;
        if (left >= 0)
            player.Write(feature, id, left);
        return left >= 0;
    }

    /// <summary>How many are left of which.</summary>
    public IEnumerable<KeyValuePair<string, int>> All(PlayerSession player) => player.ReadAll<int>(feature).Where(tickets => tickets.Value > 0);

    /// <summary>One of those that are left, if there is any that the feature still knows.</summary>
    public string? Next(PlayerSession player, Func<string, bool> isKnown) => All(player).Select(tickets => tickets.Key).FirstOrDefault(isKnown);

    private int Count(PlayerSession player, string id) => player.Read<int>(feature, id);
}
