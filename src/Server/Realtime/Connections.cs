namespace Kestrane.Server;

/// <summary>The open connections, and the players who follow others' status.</summary>
public sealed class Connections
{
    /// <summary>For each player. Enough for all devices and for dropped connections that haven't been noticed yet.</summary>
    private const int MOST = 8;

    private readonly Lock gate = new();
    private readonly Dictionary<string, List<Connection>> byPlayer = [];
    private readonly Dictionary<string, HashSet<Connection>> followers = [];

    /// <summary>Whether others can see the player online.</summary>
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

    /// <summary>Returns whether it was the player's last connection.</summary>
    internal bool Remove(Connection connection)
    {
        SetStatus(connection, null);
        lock (gate)
        {
            foreach (string player in followers.Where(pair => pair.Value.Remove(connection) && pair.Value.Count == 0).Select(pair => pair.Key).ToList())
                followers.Remove(player);

            List<Connection> own = byPlayer[connection.Player];
            own.Remove(connection);
            return own.Count == 0 && byPlayer.Remove(connection.Player);
        }
    }

    /// <summary>Shows the player to the followers, or takes the player from their sight with null.</summary>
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
                // A leave reads as "offline", which is wrong while another connection is still there.
                Presence[] others = [.. Visible(connection.Player)];
                if (others.Length > 0)
                    TellFollowers(connection.Player, joins: others, leaves: []);
            }
        }
    }

    /// <summary>Returns those who are already visible to the follower.</summary>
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

    /// <summary>Shows one connection for each player, so that a friend list has room for all friends.</summary>
    private IEnumerable<Presence> Visible(string player) => (byPlayer.GetValueOrDefault(player) ?? [])
        .Where(connection => connection.Status != null).TakeLast(1).Select(connection => connection.Presence);

    private void TellFollowers(string player, Presence[] joins, Presence[] leaves)
    {
        foreach (Connection follower in followers.GetValueOrDefault(player) ?? [])
            follower.Mention(new { status_presence_event = new { joins, leaves } });
    }
}
