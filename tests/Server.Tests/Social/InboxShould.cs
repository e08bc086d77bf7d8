/*
 * Follows one friend request from the sender's call to the receiver's inbox, and then through four
 * ways in which it can end. Each case starts its own server with two new players, so the inbox
 * holds just this one entry. Whatever the way, the entry must be gone and the request can no
 * longer be accepted.
 */
using System.Text.Json;

namespace Kestrane.Server.Tests.Social;

public class InboxShould
{
    /// <summary>A friend request arrives unchanged, and disappears when it is answered, deleted, or a month old.</summary>
    [Theory]
    [InlineData("answered")]
    [InlineData("removed")]
    [InlineData("old")]
    [InlineData("parted")]
    public async Task HoldFriendRequestsUntilTheyAreDealtWith(string how)
    {
        await using RunningServer server = await RunningServer.Start();
        TestPlayer ada = await server.LogIn(), ben = await server.LogIn();
        // The quotation mark, braces and tag would break the payload's JSON if the name were put
        // in without escaping.
        await server.Change(ada, record => record.DisplayName = "\"},{<b>Ada");
        await ada.Call("SendFriendRequest", new { userId = ben.Id });

        Entry letter = Assert.Single((await Read(ben)).Entries);
        Assert.Equal(("friendship_request", 30), (letter.Entry_Type, letter.Life_Time_Days));
        Payload payload = JsonSerializer.Deserialize<Payload>(letter.Payload)!;
        Assert.Equal((ada.Id, "\"},{<b>Ada"), (payload.addresser_id, payload.subject));

        // An unknown id in the list mustn't keep the real one from being removed. Advancing by
        // exactly the entry's 30 days is enough to end it.
        if (how == "answered")
            await ben.Call("RespondToFriendRequest", new { userId = ada.Id, acceptRequest = false });
        else if (how == "removed")
            await ben.Call("RemoveEntries", new { entries_for_removal = new[] { "nobody", letter.Id } });
        else if (how == "parted")
            await ada.Call("DeleteFriend", new { friend_to_delete = ben.Id });
        else
            server.Clock.Advance(TimeSpan.FromDays(30));
        Assert.Empty((await Read(ben)).Entries);
        Assert.Equal(404, (await ben.Refused("RespondToFriendRequest", new { userId = ada.Id, acceptRequest = true })).Status);
    }

    private static Task<Inbox> Read(TestPlayer player) => player.Call<Inbox>("GetInboxItems");

    private sealed record Inbox(Entry[] Entries);

    private sealed record Entry(string Id, string Entry_Type, string Payload, int Life_Time_Days);

    /// <summary>
    /// An entry's payload is itself JSON in a string, parsed with the default options, so these
    /// names must match its case exactly.
    /// </summary>
    private sealed record Payload(string addresser_id, string subject);
}
