namespace Kestrane.Server;

/// <summary>Neighbours are glad of friends: now and then one asks, and whoever is asked thinks about it for a while.</summary>
internal sealed class NeighbourFriends(Content content, Neighbours neighbours, Friendships friendships, TimeProvider clock)
    : ILoginStep, IActionListener
{
    private const string DOCUMENT = "neighbour_friends", ASKED = "neighbours_asked";

    private readonly CompanyFile rules = content.Get<CompanyFile>("company");

    /// <summary>One more would like to be a friend today.</summary>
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

        // The tutorial is behind her. On this day she finds her way without requests.
        if (player.Read<int?>(DOCUMENT) == null)
            player.Write<int?>(DOCUMENT, ServerTime.DayOf(clock.GetUtcNow()).DayNumber);
        Answer(player);
    }

    /// <summary>Those on islands like the player's who aren't friends of hers: she may raid them, or ask them to build with her.</summary>
    public IEnumerable<Neighbour> StrangersNear(PlayerSession player) =>
        neighbours.Near(player.Level, rules.LevelsAway).Where(neighbour => !friendships.AreFriends(player, neighbour.Id));

    /// <summary>The player would like to be friends.</summary>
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

    /// <summary>Those who have thought long enough say yes: a silent no would leave the player waiting for ever.</summary>
    public void Answer(PlayerSession player)
    {
        DateTimeOffset now = clock.GetUtcNow(), latest = now.AddSeconds(rules.LongestThought);
        // Nobody thinks longer, so whoever seems to was asked before the machine's clock was put right.
        foreach ((string id, _) in player.ReadAll<DateTimeOffset>(ASKED).Where(asked => asked.Value <= now || asked.Value > latest))
        {
            player.Write<DateTimeOffset?>(ASKED, id, null);
            if (neighbours.Find(id) is { } neighbour)
                friendships.Befriend(player, neighbour);
        }
    }
}
