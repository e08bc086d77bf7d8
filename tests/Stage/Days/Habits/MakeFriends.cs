using Kestrane.Tolvik;

namespace Kestrane.Stage;

/// <summary>Sends a friend request to a suggested player once in each visit, until there are a few friends.</summary>
internal sealed class MakeFriends : IHabit
{
    private const int ENOUGH = 3;

    private DateTimeOffset lastVisit;

    public int Place => 39;

    public string? Act(SimulatedPlayer player)
    {
        if (player.EndOfVisit == lastVisit || player.Now >= player.EndOfVisit || player.Player.friendsInfo.Count >= ENOUGH
            || player.Board.IsTurnInProgress)
            return null;

        lastVisit = player.EndOfVisit;
        Task asking = Ask(player.Player);
        player.Game.RunUntil(() => asking.IsCompleted, 120f);

        // Reads the exception, because a simulated fault may make the call fail.
        _ = asking.Exception;
        return "a friend request";
    }

    private static async Task Ask(Player player)
    {
        await player.GetSuggestedFriends();
        if ((await player.SuggestedFriends(1)).FirstOrDefault() is { } other)
            await player.SendFriendRequest(other.Id!);
    }
}
