namespace Kestrane.Server;

/// <summary>Stores the open connections, and which connections follow which players' status.</summary>
public sealed class Connections
{
    /// <summary>The limit for each player. It is enough for all devices, and for lost connections that haven't been noticed yet.</summary>
    private const int MOST = 8;

    private readonly Lock gate = new();
    private readonly Dictionary<string, List<Connection>> byPlayer = [];
    private readonly Dictionary<string, HashSet<Connection>> followers = [];

    /// <summary>Whether the player is online and visible to others.</summary>
    public bool IsOnline(string player)
    {
        lock (gate)
            return Visible(player).Any();
    }

    internal Connection[] Of(string player)
    {
        lock (gate)
            return [.. byPlayer.GetValueOrDefault(player) ?? []];
    }

    /// <summary>
    /// Closes the player's oldest connections when there are too many, so that a game that has lost its connection can always get a new one.
    /// </summary>
    internal void Add(Connection connection)
    {
        Connection[] tooMany;
        lock (gate)
        {
            if (!byPlayer.TryGetValue(connection.Player, out List<Connection>? own))
                byPlayer.Add(connection.Player, own = []);
            own.Add(connection);
            tooMany = [.. own.SkipLast(MOST)];
        }
        Array.ForEach(tooMany, old => old.Abort());
    }

    /// <summary>Removes a connection. Returns true if it was the player's last one.</summary>
    internal bool Remove(Connection connection)
    {
        SetStatus(connection, null);
        lock (gate)
        {
            foreach (string player in followers.Where(pair => pair.Value.Remove(connection) && pair.Value.Count == 0)
                .Select(pair => pair.Key).ToList())
                followers.Remove(player);

            List<Connection> own = byPlayer[connection.Player];
            own.Remove(connection);
            return own.Count == 0 && byPlayer.Remove(connection.Player);
        }
    }

    /// <summary>Changes the status that followers see. Null makes the player invisible.</summary>
    internal void SetStatus(Connection connection, string? status)
    {
        lock (gate)
        {
            Presence before = connection.Presence;
            bool wasVisible = connection.Status != null;
            connection.Status = status;
            if (status != null)
            {
                TellFollowers(connection.Player, joins: [connection.Presence], leaves: []);
            }
            else if (wasVisible)
            {
                TellFollowers(connection.Player, joins: [], leaves: [before]);
                // The game reads a leave as "offline", which is wrong while the player has another connection.
                Presence[] others = [.. Visible(connection.Player)];
                if (others.Length > 0)
                    TellFollowers(connection.Player, joins: others, leaves: []);
            }
        }
    }

    /// <summary>Follows players, and returns the connections of those who are visible now.</summary>
    internal Presence[] Follow(Connection follower, IReadOnlyCollection<string> players)
    {
        lock (gate)
        {
            foreach (string player in players)
            {
                if (!followers.TryGetValue(player, out HashSet<Connection>? set))
                    followers.Add(player, set = []);
                set.Add(follower);
            }
            return [.. players.Distinct().SelectMany(Visible)];
        }
    }

    internal void Unfollow(Connection follower, IEnumerable<string> players)
    {
        lock (gate)
        {
            foreach (string player in players)
            {
                if (followers.TryGetValue(player, out HashSet<Connection>? set) && set.Remove(follower) && set.Count == 0)
                    followers.Remove(player);
            }
        }
    }

    /// <summary>Returns one visible connection for the player, so that the message about a friend list has room for all friends.</summary>
    private IEnumerable<Presence> Visible(string player) => (byPlayer.GetValueOrDefault(player) ?? [])
        .Where(connection => connection.Status != null).TakeLast(1).Select(connection => connection.Presence);

    private void TellFollowers(string player, Presence[] joins, Presence[] leaves)
    {
        foreach (Connection follower in followers.GetValueOrDefault(player) ?? [])
            follower.Mention(new { status_presence_event = new { joins, leaves } });
    }
}
