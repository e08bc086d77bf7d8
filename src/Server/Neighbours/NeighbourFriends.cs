namespace Kestrane.Server;

/// <summary>Neighbours send friend requests now and then, and accept the player's after a while.</summary>
internal sealed class NeighbourFriends(Content content, Neighbours neighbours, Friendships friendships, TimeProvider clock)
    : ILoginStep, IActionListener
{
    private const string DOCUMENT = "neighbour_friends", ASKED = "neighbours_asked";

    private readonly CompanyFile rules = content.Get<CompanyFile>("company") is var file && file.ShortestThought <= file.LongestThought
        ? file : throw new InvalidDataException("\"longestThought\" can't be shorter than \"shortestThought\"");

    /// <summary>Lets another neighbour send a friend request, at most once a day.</summary>
    public void OnLogin(PlayerSession player, IDictionary<string, string> variables)
    {
        int today = ServerTime.DayOf(clock.GetUtcNow()).DayNumber;
        if (player.Read<int?>(DOCUMENT) is not { } last || last == today)
            return;

        if (friendships.FriendsOf(player).Count() >= rules.EnoughFriends
            || neighbours.All.Count(neighbour => friendships.HasAsked(player, neighbour.Id)) >= rules.OpenRequests)
            return;

        Neighbour[] near = [.. StrangersNear(player).Where(neighbour => !friendships.HasAsked(player, neighbour.Id))];
        if (near.Length == 0)
            return;

        player.Write<int?>(DOCUMENT, today);
        friendships.Ask(near[player.Luck(DOCUMENT).Next(near.Length)], player);
    }

    public void OnAction(PlayerSession player, PlayerAction action)
    {
        if (action is not TurnPlayed)
            return;

        // The player has just finished the tutorial. Requests begin on the next day.
        if (player.Read<int?>(DOCUMENT) == null)
            player.Write<int?>(DOCUMENT, ServerTime.DayOf(clock.GetUtcNow()).DayNumber);
        Answer(player);
    }

    /// <summary>Returns neighbours near the player's level who aren't friends yet. The player can raid them, or ask them to build together.</summary>
    public IEnumerable<Neighbour> StrangersNear(PlayerSession player) =>
        neighbours.Near(player.Level, rules.LevelsAway).Where(neighbour => !friendships.AreFriends(player, neighbour.Id));

    /// <summary>Asks a neighbour for friendship. They answer after a while, but at once if they have asked the player before.</summary>
    public void Ask(PlayerSession player, Neighbour neighbour)
    {
        if (friendships.HasAsked(player, neighbour.Id))
            friendships.Befriend(player, neighbour);
        else if (!friendships.AreFriends(player, neighbour.Id) && !IsThinking(player, neighbour.Id))
        {
            int thought = player.Luck(DOCUMENT).Next(rules.ShortestThought, rules.LongestThought);
            player.Write<DateTimeOffset?>(ASKED, neighbour.Id, clock.GetUtcNow().AddSeconds(thought));
        }
    }

    public static bool IsThinking(PlayerSession player, string neighbour) => player.Read<DateTimeOffset?>(ASKED, neighbour) != null;

    /// <summary>
    /// Accepts requests that are old enough. Neighbours never refuse, because the game shows no refusal and the player would wait for ever.
    /// </summary>
    public void Answer(PlayerSession player)
    {
        DateTimeOffset now = clock.GetUtcNow(), latest = now.AddSeconds(rules.LongestThought);
        // An answer later than that was planned before the machine's clock was set back.
        foreach ((string id, _) in player.ReadAll<DateTimeOffset>(ASKED).Where(asked => asked.Value <= now || asked.Value > latest))
        {
            player.Write<DateTimeOffset?>(ASKED, id, null);
            if (neighbours.Find(id) is { } neighbour)
                friendships.Befriend(player, neighbour);
        }
    }

    /// <summary>The rules by which neighbours become friends.</summary>
    /// <param name="EnoughFriends">With this many friends, a player gets no more requests from neighbours.</param>
    /// <param name="OpenRequests">With this many open requests, a player gets no more from neighbours.</param>
    /// <param name="ShortestThought">The least number of seconds before a neighbour answers.</param>
    internal sealed record CompanyFile(int EnoughFriends, int OpenRequests, int LevelsAway, int ShortestThought, int LongestThought);
}
