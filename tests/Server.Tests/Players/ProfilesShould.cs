namespace Kestrane.Server.Tests;

public class ProfilesShould
{
    [Theory]
    [InlineData("Ada", "fox", true)]
    [InlineData("Zoë 7", "fox", true)]
    [InlineData("Al", "fox", false)]
    [InlineData("A very long name", "fox", false)]
    [InlineData("<b>Ada</b>", "fox", false)]
    [InlineData("Ada\n", "fox", false)]
    [InlineData("Ada", "https://elsewhere.example/me.png", false)]
    public async Task TakeOnlyWhatOthersMaySee(string nickname, string avatarKey, bool isTaken)
    {
        await using RunningServer server = await RunningServer.Start();
        TestPlayer player = await server.LogIn();
        string before = await server.Look(player, record => record.DisplayName);

        (int status, _) = await player.TryCall("UpdateProfile", new { avatarKey, nickname, isFree = true });

        Assert.Equal(isTaken, status == 200);
        Assert.Equal(isTaken ? nickname : before, await server.Look(player, record => record.DisplayName));
    }

    [Fact]
    public async Task KeepTheFirstAge()
    {
        await using RunningServer server = await RunningServer.Start();
        TestPlayer player = await server.LogIn();

        foreach (int age in new[] { -1, 12, 30 })
            await player.Call("UpdateAccountMetadata", new { age });

        Assert.Equal("12", await server.Look(player, record => record.Metadata["Age"]));
    }

    [Fact]
    public async Task LetOnlyOwnedCharactersPlay()
    {
        await using RunningServer server = await RunningServer.Start();
        TestPlayer player = await server.LogIn();
        await server.Change(player, record =>
            record.Write(OwnedItem.FEATURE, "1", new OwnedItem("1", "captain", "CharacterItem", "Captain")));

        await player.Call("UpdateCharacter", new { characterId = "captain" });
        Assert.Equal(404, (await player.Refused("UpdateCharacter", new { characterId = "queen" })).Status);

        Assert.Equal("captain", await player.Call("GetCharacter"));
    }
}
