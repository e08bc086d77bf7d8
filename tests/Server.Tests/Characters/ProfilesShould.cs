using System.Text.Json;
using System.Text.RegularExpressions;

namespace Kestrane.Server.Tests;

public class ProfilesShould
{
    [Theory]
    [InlineData("Ada", "fox", true)]
    [InlineData("Zoë 7", "fox", true)]
    [InlineData("नमस्ते", "Avatar/fox", true)]
    [InlineData("Al", "fox", false, "Name too short")]
    [InlineData("A very long name", "fox", false, "Name too long")]
    [InlineData("<b>Ada</b>", "fox", false, "Invalid characters")]
    [InlineData("ada.example", "fox", false, "Invalid characters")]
    [InlineData("   ", "fox", false, "Invalid characters")]
    [InlineData("Ada\n", "fox", false, "Invalid characters")]
    [InlineData("Ada", "https://elsewhere.example/me.png", false, "There is no such picture")]
    [InlineData("Ada", "//elsewhere.example/me.png", false, "There is no such picture")]
    public async Task TakeOnlyWhatOthersMaySee(string nickname, string avatarKey, bool isTaken, string reason = "")
    {
        await using RunningServer server = await RunningServer.Start();
        TestPlayer player = await server.LogIn();
        string before = await server.Look(player, record => record.DisplayName);

        (int status, JsonElement answer) = await player.TryCall("UpdateProfile", new { avatarKey, nickname, isFree = true });

        Assert.Equal(isTaken, status == 200);
        Assert.Contains(reason, answer.ToString());
        Assert.Equal(isTaken ? nickname : before, await server.Look(player, record => record.DisplayName));
    }

    /// <summary>The content's pattern may match any part of the name, unless it has anchors.</summary>
    [Theory]
    [InlineData("Ada 7!", true)]
    [InlineData("1234", false)]
    [InlineData("Ada\nBea", false)]
    public async Task CheckNamesByTheContentsPattern(string nickname, bool isTaken)
    {
        await using RunningServer server = await RunningServer.Start(changeContent: (name, text) =>
            name.EndsWith("title-data.json", StringComparison.Ordinal)
                ? Regex.Replace(text, """"regex": "[^"]*"""", """"regex": "[a-z]{2}"""") : text);
        TestPlayer player = await server.LogIn();
        (int status, _) = await player.TryCall("UpdateProfile", new { avatarKey = "Avatar/fox", nickname, isFree = true });
        Assert.Equal(isTaken, status == 200);
    }

    /// <summary>
    /// The server decides which change is free. A game that takes another one for the first has shown the player no price, so that change is neither made
    /// nor paid: the name may have been chosen on another device since.
    /// </summary>
    [Fact]
    public async Task TakeThePriceFromTheSecondChoiceOn()
    {
        await using RunningServer server = await RunningServer.Start();
        TestPlayer player = await server.LogIn();
        await server.Change(player, record => record.Balances["GM"] = 150);

        await player.Call("UpdateProfile", new { avatarKey = "Avatar/fox", nickname = "Ada", isFree = true });
        await player.Refused("UpdateProfile", new { avatarKey = "Avatar/fox", nickname = "Zoe", isFree = true });
        Assert.Equal((150, "Ada"), await server.Look(player, record => (record.Balances["GM"], record.DisplayName)));

        await player.Call("UpdateProfile", new { avatarKey = "Avatar/fox", nickname = "Bea", isFree = false });
        Assert.Equal(50, await server.Look(player, record => record.Balances["GM"]));
        (_, JsonElement answer) = await player.TryCall("UpdateProfile", new { avatarKey = "Avatar/fox", nickname = "Cleo", isFree = false });
        Assert.Contains("InsufficientFunds", answer.ToString());
        Assert.Equal("Bea", await server.Look(player, record => record.DisplayName));
    }

    /// <summary>Whoever has chosen no picture may choose again, but not change their name for nothing as often as they like.</summary>
    [Fact]
    public async Task TakeThePriceFromPlayersWhoNeverChooseAPicture()
    {
        await using RunningServer server = await RunningServer.Start();
        TestPlayer player = await server.LogIn();
        await server.Change(player, record => record.Balances["GM"] = 0);
        await player.Call("UpdateProfile", new { avatarKey = "", nickname = "Ada", isFree = true });
        await player.Refused("UpdateProfile", new { avatarKey = "", nickname = "Bea", isFree = true });
        await player.Call("UpdateProfile", new { avatarKey = "Avatar/fox", nickname = "Cleo", isFree = true });
        await player.Refused("UpdateProfile", new { avatarKey = "Avatar/fox", nickname = "Dora", isFree = true });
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
            record.Write(OwnedItem.FEATURE, "1", new OwnedItem("1", "lion", "CharacterItem", "Sunny")));

        await player.Call("UpdateCharacter", new { characterId = "lion" });
        Assert.Equal(404, (await player.Refused("UpdateCharacter", new { characterId = "cat" })).Status);

        Assert.Equal("lion", await player.Call("GetCharacter"));
    }

    /// <summary>Where no tutorial has asked for a choice, the game, the player's portrait and others show the same character.</summary>
    [Fact]
    public async Task BeginWithACharacterOfTheirOwn()
    {
        await using RunningServer server = await RunningServer.Start(changeContent: (name, text) => Path.GetFileName(name) == "new-player.json"
            ? text.Replace("\"tutorial\": true", "\"tutorial\": false", StringComparison.Ordinal)
                .Replace("[\"fox\", \"bear\"]", "[\"frog\", \"cat\"]", StringComparison.Ordinal)
            : text);
        TestPlayer player = await server.LogIn();
        Assert.Equal("cat", await player.Call("GetCharacter"));
    }
}
