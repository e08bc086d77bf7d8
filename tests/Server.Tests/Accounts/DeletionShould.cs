using System.Text.Json;
using Kestrane.Tolvik;

namespace Kestrane.Server.Tests;

public class DeletionShould
{
    [Fact]
    public async Task DeleteAllDataOfOnePlayerAndNoneOfTheOthers()
    {
        await using RunningServer server = await RunningServer.Start();
        TestPlayer ada = await server.LogIn("ada"), ben = await server.LogIn("ben");
        await server.Change(ada, player => server.Get<Friendships>().Befriend(player, player.Players.Find(ben.Id)!));
        string pass = await ada.Call("GetDeletionPass");

        // Others can read the pass in the browser's command line. The page can only ask with it, once, and the player may say no.
        Assert.Equal(401, await Delete(ada.Token));
        Assert.Equal(200, await Delete(pass));
        Assert.Equal(401, await Delete(pass));
        Assert.Equal(200, await Answer(isConfirmed: false));
        Assert.Equal(200, (await ada.TryCall("GetFriends")).Status);

        pass = await ada.Call("GetDeletionPass");
        server.Clock.Advance(TimeSpan.FromMinutes(11));
        Assert.Equal(401, await Delete(pass));
        for (int i = 0; i < 2; i++)
            Assert.Equal(200, await Delete(await ada.Call("GetDeletionPass")));
        Assert.Single(await server.Look(ada, player =>
            server.Get<Notifications>().List(player, 0, 100).Where(note => note.Code == (int)NotificationId.PageAsked).ToArray()));
        Assert.Equal(200, await Answer(isConfirmed: true));

        Assert.Equal(401, (await ada.TryCall("GetFriends")).Status);
        // No table may still hold the player's id, except for notifications to friends about the deletion.
        Assert.Equal([], await server.Get<Database>().Run(store => store
            .Rows("SELECT name FROM sqlite_master WHERE type = 'table' AND name <> 'notifications'", row => row.GetString(0))
            .Where(table => store.Rows($"SELECT * FROM {table}", row =>
                Enumerable.Range(0, row.FieldCount).Any(i => row.GetValue(i) as string == ada.Id)).Contains(true))));
        Assert.Equal(0, await server.Look(ben, player => server.Get<Friendships>().FriendsOf(player).Count()));
        Assert.NotEqual(ada.Id, (await server.LogIn("ada")).Id);

        async Task<int> Answer(bool isConfirmed)
        {
            JsonElement login = (await server.Send("POST", "/hosted/LoginWithDevice", server.KeyHeader, """{"DeviceId":"ada"}""")).Body;
            string asked = await server.Look(ada, player =>
                server.Get<Notifications>().List(player, 0, 100).Last(note => note.Code == (int)NotificationId.PageAsked).Content);
            string id = JsonDocument.Parse(asked).RootElement.GetProperty("id").GetString()!;
            return (await server.Send("POST", "/hosted/AnswerPage", null, JsonSerializer.Serialize(new { id, isConfirmed }),
                ("X-Session-Ticket", login.GetProperty("SessionTicket").GetString()!))).Status;
        }

        async Task<int> Delete(string shown) => (await server.Send("POST", "/deletion", null, $$"""{"pass":"{{shown}}"}""")).Status;
    }

    [Fact]
    public async Task LeaveReadOnlyDataAlone()
    {
        await using RunningServer server = await RunningServer.Start();
        TestPlayer ada = await server.LogIn("ada");
        await ada.Refused(
            "UpdateUserReadOnlyData", new { Data = new { facebook_like_us_claimed = "false", invite_sender_id = "me" }, PlayFabId = ada.Id });
        Assert.Equal("", await server.Look(ada, player => player.ReadOnlyData[Friends.INVITED_BY]) ?? "");
    }
}
