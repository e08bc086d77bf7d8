using Kestrane.Rules;

namespace Kestrane.Tolvik;

/// <summary>Players whom the server suggests as friends.</summary>
public sealed partial class Player
{
    private List<OtherPlayerInfo> suggestedFriends = [];
    private Task getSuggestedFriendsTask = Task.CompletedTask;

    /// <summary>Reads the suggestions again. Requests and answers to suggestions wait until that is done.</summary>
    public Task GetSuggestedFriends()
    {
        Task reading = ReadSuggestedFriends();
        getSuggestedFriendsTask = reading;
        return reading;
    }

    public async Task<IEnumerable<OtherPlayerInfo>> SuggestedFriends(int maxSuggestions)
    {
        await SuggestionsRead();
        return suggestedFriends.Take(maxSuggestions);
    }

    /// <summary>The suggestion stays when the other player has too many requests.</summary>
    public async Task<FriendshipInviteRequestResponse> SendFriendRequest(string userId)
    {
        await SuggestionsRead();

        try
        {
            await client.SendFriendRequest(userId);
        }
        catch (Exception refusal) when (refusal.Message.Contains(RefusalTexts.INBOX_FULL))
        {
            return FriendshipInviteRequestResponse.InboxFull;
        }

        suggestedFriends.RemoveAll(player => player.Id == userId);
        return FriendshipInviteRequestResponse.Success;
    }

    /// <summary>The server never suggests this player again.</summary>
    public async Task BlacklistSuggestedUser(string userId)
    {
        await client.BlacklistSuggestedUser(userId);
        await SuggestionsRead();
        suggestedFriends.RemoveAll(player => player.Id == userId);
    }

    private async Task ReadSuggestedFriends()
    {
        List<Dictionary<string, object?>> reply = await client.GetSuggestedFriends() ?? [];
        suggestedFriends = [.. reply.Select(player => new OtherPlayerInfo(player))];
    }

    /// <summary>Waits for the suggestions that are being read; if that fails, the old ones stay.</summary>
    private async Task SuggestionsRead() => await getSuggestedFriendsTask.WhenOver();
}
