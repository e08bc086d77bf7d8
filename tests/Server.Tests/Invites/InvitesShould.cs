/*
 * Tests invitations from the link to the reward, mostly with Ada as the inviter. Follow makes her
 * link and has another player open it; News then reads which invited players she is told about,
 * each with an invite state. That state is 1 after the link, 2 once the two are friends and 3 when
 * the friend has reached level 5, after which RewardForLevelAchieved pays her. Tests set levels
 * directly in the record instead of playing, and measure rewards by the change in balances.
 */
using System.Text.Json;

namespace Kestrane.Server.Tests;

public class InvitesShould
{
    /// <summary>Goes from the link to the reward. The server repeats each notice until it is acknowledged, and every call may arrive twice.</summary>
    [Fact]
    public async Task BringARewardOnceForEachFriendWhoComesFarEnough()
    {
        await using RunningServer server = await RunningServer.Start();
        TestPlayer ada = await server.LogIn(), ben = await server.LogIn();
        await Follow(ben, ada);
        Assert.Equal([(ben.Id, 1)], await News(ada));
        // The link alone earns nothing: in state 1 the claim is refused with 400.
        Assert.Equal(400, (await ada.Refused("RewardForLevelAchieved", new { invitedUserID = ben.Id })).Status);
        await ada.Call("SetDeeplinkUnavailable", new { token = ben.Id });
        Assert.Empty(await News(ada));

        Assert.Contains(ada.Id, await ben.Call("AddFriend", new { new_friend_id = ada.Id }));
        Assert.Equal([(ben.Id, 2)], await News(ada));

        // The friend reaches another level while the game still shows the last notice.
        await server.Change(ben, record => record.Level = 5);
        await ada.Call("SetDeeplinkUnavailable", new { token = ben.Id });
        // The acknowledgement was meant for state 2, but the friend is at 3 by now. It mustn't
        // swallow the newer notice, which the player hasn't seen.
        Assert.Equal([(ben.Id, 3)], await News(ada));
        await ada.Call("SetDeeplinkUnavailable", new { token = ben.Id });
        // Acknowledging doesn't remove state 3. It stays until the reward is claimed, or the
        // inviter could lose the way to it.
        Assert.Equal([(ben.Id, 3)], await News(ada));

        long before = await Steps(server, ada);
        await ada.Call("RewardForLevelAchieved", new { invitedUserID = ben.Id });
        // The repeated claim succeeds like the first but pays nothing, so the balance rises by 50
        // and not by 100, and the counter stays at 1.
        await ada.Call("RewardForLevelAchieved", new { invitedUserID = ben.Id });
        Assert.Equal(before + 50, await Steps(server, ada));
        Assert.Empty(await News(ada));
        Assert.Equal("1", Counter(await ada.Call<JsonElement>("GetInviteData")));
    }

    [Fact]
    public async Task EndARoundWithTheGrandPrizeAndBeginAnew()
    {
        await using RunningServer server = await RunningServer.Start();
        TestPlayer ada = await server.LogIn();
        for (int i = 0; i < 6; i++)
        {
            TestPlayer friend = await server.LogIn();
            await Follow(friend, ada);
            // The friends never call AddFriend here: having opened the link and reached level 5 is
            // enough for the reward.
            await server.Change(friend, record => record.Level = 5);
            await ada.Call("RewardForLevelAchieved", new { invitedUserID = friend.Id });
        }

        // 25 and 50 gems on the way and 100 at its end; the sixth friend brings as much as the first.
        Assert.Equal(50 + 25 + 50 + 100, await server.Look(ada, record => record.Balances["GM"]));
        Assert.Equal(100 + 50 + 100 + 150 + 100 + 50, await Steps(server, ada));
    }

    /// <summary>Content has several lists of rewards, and a substitute for players who can't be given a card pack yet.</summary>
    [Fact]
    public async Task PayTheRewardsOfTheListThatTheContentChooses()
    {
        // The two gifts differ in their bucket, and gift_b writes its numbers as strings, which
        // must be read as well. The amounts tell the outcomes apart: 1000 would mean the wrong
        // list, 100 the gift itself instead of its substitute, and 7 is the substitute.
        const string GIFTS = """
            { "items": [
                { "id": "gift_a", "class": "InviteReward", "name": "A", "grants": { "ST": 1000 },
                  "data": { "Challenges": [{ "typeId": "player_invite_progress", "value": 1, "bucket": 1 }] } },
                { "id": "gift_b", "class": "InviteReward", "name": "B", "contains": ["ticket_pack_1"], "grants": { "ST": 100 },
                  "data": { "Challenges": [{ "typeId": "player_invite_progress", "value": "1", "bucket": "2" }],
                    "backup_prize_bundle_id": "link_welcome" } },
                { "id": "link_welcome", "class": "Reward", "name": "Welcome", "grants": { "ST": 7 } }
            ] }
            """;
        // Paths are brought to forward slashes so that the names match on Windows too. The second
        // change depends on the exact text of the size in the content: if that is written
        // differently, Replace changes nothing and the bucket isn't chosen.
        await using RunningServer server = await RunningServer.Start(changeContent: (file, text) => file.Replace('\\', '/') switch
        {
            "invites/catalog.json" => GIFTS,
            "invites/invites.json" => text.Replace("\"size\": 5", "\"size\": 1, \"bucket\": \"2\"", StringComparison.Ordinal),
            _ => text,
        });
        TestPlayer ada = await server.LogIn(), ben = await server.LogIn();
        await Follow(ben, ada);
        await server.Change(ben, record => record.Level = 5);
        long before = await Steps(server, ada);

        await ada.Call("RewardForLevelAchieved", new { invitedUserID = ben.Id });
        Assert.Equal(before + 7, await Steps(server, ada));
    }

    [Fact]
    public async Task CountOnlyNewPlayersInvitedByAnother()
    {
        await using RunningServer server = await RunningServer.Start();
        TestPlayer ada = await server.LogIn(), ben = await server.LogIn(), old = await server.LogIn();
        // Level 2 is enough to no longer count as a new player.
        await server.Change(old, record => record.Level = 2);

        await Follow(old, ada);
        // Inviting oneself and naming an unknown inviter are both answered without an error, but
        // leave no trace in the news.
        Assert.Equal("", await ada.Call("SetLinkSenderData", new { token = ada.Id }));
        Assert.Equal("", await ben.Call("SetLinkSenderData", new { token = "nobody" }));
        Assert.Empty(await News(ada));

        // Only the first link counts, and two players can't both have invited each other.
        await Follow(ben, ada);
        await Follow(ben, old);
        await Follow(ada, ben);
        Assert.Equal([(ben.Id, 1)], await News(ada));
        Assert.Empty(await News(old));
        Assert.Empty(await News(ben));
        // The link from this player came second, so no invitation links the two and the claim
        // finds nothing.
        Assert.Equal(404, (await old.Refused("RewardForLevelAchieved", new { invitedUserID = ben.Id })).Status);
    }

    [Fact]
    public async Task NotBringADeletedFriendBack()
    {
        await using RunningServer server = await RunningServer.Start();
        TestPlayer ada = await server.LogIn(), ben = await server.LogIn();
        await Follow(ben, ada);
        // A second press gives the same answer as the first, as the two are already friends.
        for (int press = 0; press < 2; press++)
            Assert.Contains(ada.Id, await ben.Call("AddFriend", new { new_friend_id = ada.Id }));

        await ada.Call("DeleteFriend", new { friend_to_delete = ben.Id });
        // The link was good for a friendship once. After Ada has ended it, the same call must not
        // restore it without her consent.
        Assert.Equal("", await ben.Call("AddFriend", new { new_friend_id = ada.Id }));
        Assert.Equal("[]", await ada.Call("GetFriends"));
    }

    /// <summary>Rankings show the ids of all players. A link that was made up from such an id may only send a friend request.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public async Task MakeNoFriendsByAForgedLink(bool hasSentOthers)
    {
        await using RunningServer server = await RunningServer.Start();
        TestPlayer ada = await server.LogIn(), stranger = await server.LogIn();
        // In one case Ada has never made a link, so there is no proof to compare with; in the
        // other she has, and the stranger sends an invented one. Neither may pass.
        if (hasSentOthers)
            await ada.Call("GenerateInviteLink");
        await stranger.Call("SetLinkSenderData", new { token = ada.Id, proof = hasSentOthers ? "0123456789abcdef" : "" });

        Assert.Equal("", await stranger.Call("AddFriend", new { new_friend_id = ada.Id }));

        Assert.Equal("[]", await ada.Call("GetFriends"));
        // What remains is an open request in Ada's record, which she can still accept or ignore.
        Assert.True(await server.Look(ada, record => server.Get<Friendships>().HasAsked(record, stranger.Id)));
        Assert.Empty(await News(ada));
        Assert.Equal("[]", await ada.Call("GetInvitedUsers"));
    }

    /// <summary>A script could have each made-up friend come far enough, bring the reward, and delete their island.</summary>
    [Fact]
    public async Task CountFriendsWhoHaveLeftAgain()
    {
        await using RunningServer server = await RunningServer.Start();
        TestPlayer ada = await server.LogIn();
        for (int i = 0; i < 12; i++)
        {
            TestPlayer friend = await server.LogIn();
            await Follow(friend, ada);
            await server.Change(friend, record => record.Level = 5);
            // The first ten friends, 0 to 9, bring a reward and the last two get 404. TryCall is
            // used because both outcomes occur in the same loop.
            Assert.Equal(i < 10 ? 200 : 404, (await ada.TryCall("RewardForLevelAchieved", new { invitedUserID = friend.Id })).Status);
            // Removing the friend at the end of each round means that no two exist at once, so a
            // limit that counted only present friends would never be reached.
            await server.Change(friend, record => Deletion.Remove(record.Store, record.Id));
        }
    }

    [Fact]
    public async Task LimitTheFriendsThatALinkBrings()
    {
        await using RunningServer server = await RunningServer.Start();
        TestPlayer ada = await server.LogIn();
        for (int i = 0; i < 12; i++)
            await Join(await server.LogIn());
        // Twelve have opened the link and asked, but only ten became friends.
        Assert.Equal(10, (await ada.Call<JsonElement[]>("GetFriends")).Length);

        // Eight days later the limit has room again. The ten friends from before stay, so one more
        // makes eleven.
        server.Clock.Advance(TimeSpan.FromDays(8));
        await Join(await server.LogIn());
        Assert.Equal(11, (await ada.Call<JsonElement[]>("GetFriends")).Length);

        async Task Join(TestPlayer stranger)
        {
            // The link has to be opened first: its proof is what turns the call below into a
            // friendship instead of a mere request.
            await Follow(stranger, ada);
            await stranger.Call("AddFriend", new { new_friend_id = ada.Id });
        }
    }

    /// <summary>The player opens the link that the inviter has sent.</summary>
    private static async Task Follow(TestPlayer player, TestPlayer inviter)
    {
        string link = (await inviter.Call<JsonElement>("GenerateInviteLink")).GetProperty("invite_link").GetString()!;
        // The link ends in the inviter's id, followed by the proof, and the game sends the two
        // separately. A link without a proof would fail at parts[1].
        string[] parts = link.Split("?proof=");
        Assert.EndsWith("invite/" + inviter.Id, parts[0]);
        await player.Call("SetLinkSenderData", new { token = inviter.Id, proof = parts[1] });
    }

    private static async Task<(string, int)[]> News(TestPlayer player)
    {
        JsonElement data = await player.Call<JsonElement>("GetInviteData");
        // The additional data is JSON within a string, so it has to be parsed a second time to
        // reach the state.
        return [.. data.GetProperty("invited_users").EnumerateArray().Select(user => (
            user.GetProperty("token").GetString()!,
            JsonDocument.Parse(user.GetProperty("additional_data").GetString()!).RootElement.GetProperty("invite_state").GetInt32()))];
    }

    private static string? Counter(JsonElement data) =>
        data.GetProperty("invite_rewards").GetProperty("player_invite_progress").GetProperty("counter").GetString();

    private static Task<long> Steps(RunningServer server, TestPlayer player) => server.Look(player, record => record.Balances["ST"]);
}
