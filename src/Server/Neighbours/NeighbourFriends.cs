namespace Kestrane.Server;

/// <summary>Neighbours are glad of friends: the first ones come by themselves, and whoever is asked thinks about it for a while.</summary>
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

        string[] friends = [.. friendships.FriendsOf(player)];
        if (friends.Length >= rules.EnoughFriends || neighbours.All.Count(neighbour => friendships.HasAsked(player, neighbour.Id)) >= rules.OpenRequests)
            return;

        Neighbour[] near =
        [
            .. neighbours.Near(player.Level, rules.LevelsAway)
                .Where(neighbour => !friends.Contains(neighbour.Id) && !friendships.HasAsked(player, neighbour.Id)),
        ];
        if (near.Length == 0)
            return;

        player.Write<int?>(DOCUMENT, today);
        friendships.Ask(near[player.Luck(DOCUMENT).Next(near.Length)], player);
    }

    public void OnAction(PlayerSession player, PlayerAction action)
    {
        if (action is not TurnPlayed)
            return;

        MeetFirst(player);
        Answer(player);
    }

    /// <summary>The tutorial is behind her, and nobody begins without friends.</summary>
    public void MeetFirst(PlayerSession player)
    {
        if (player.Read<int?>(DOCUMENT) != null)
            return;

        player.Write<int?>(DOCUMENT, ServerTime.DayOf(clock.GetUtcNow()).DayNumber);
        foreach (Neighbour neighbour in neighbours.Near(player.Level, rules.LevelsAway).Take(rules.FirstFriends))
            friendships.Befriend(player, neighbour);
    }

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
