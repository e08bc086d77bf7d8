using System.Text.Json;
using System.Text.Json.Nodes;

namespace Kestrane.Server.Tests;

public sealed class AnimalChallengeShould : IAsyncLifetime
{
    private const string PURCHASE = "PurchaseAnimalChallengeStep";
    private static readonly DateTimeOffset firstDay = new(2027, 2, 10, 13, 0, 0, TimeSpan.Zero);

    private RunningServer server = null!;
    private TestPlayer player = null!;

    public async ValueTask InitializeAsync()
    {
        server = await RunningServer.Start();
        server.Clock.SetUtcNow(firstDay);
        player = await server.LogIn();
        await server.Change(player, record => record.Level = 12);
    }

    public ValueTask DisposeAsync() => server.DisposeAsync();

    [Fact]
    public async Task TakeTheNextPriceOncePerPurchase()
    {
        Assert.Equal("pig", await FindAnimal());
        await server.Change(player, record => record.Balances["AT"] = 35);

        foreach (string id in (string[])["first", "first", "second"])
            await player.Call(PURCHASE, new { TransactionId = id });
        Assert.Equal(5, await server.Look(player, record => record.Balances["AT"]));

        Assert.Contains("InsufficientFunds", (await player.Refused(PURCHASE, new { TransactionId = "third" })).Message);
        Assert.Equal(30, (await Pull())!.Value.GetProperty("custom_data").GetProperty("score").GetInt32());
    }

    [Fact]
    public async Task OfferACharacterThatThePlayerLacks()
    {
        await server.Change(player, record => Own(record, "pig", "frog"));
        Assert.Equal("rabbit", await FindAnimal());
    }

    /// <summary>The server's content has changed since the challenge began, and lacks its character.</summary>
    [Fact]
    public async Task GoOnWithAnotherCharacterWhenItsOwnIsGone()
    {
        Assert.Equal("pig", await FindAnimal());
        await server.Change(player, record =>
        {
            JsonObject stored = record.Read<JsonObject>("event", "AnimalChallenge")!;
            stored["State"]!["Animal"] = "dragon";
            record.Write("event", "AnimalChallenge", stored);
        });
        Assert.Equal("pig", await FindAnimal());
    }

    [Fact]
    public async Task NotComeWhenThePlayerHasAllCharacters()
    {
        await server.Change(player, record => Own(record, "rabbit", "panda", "cat", "raccoon", "lion", "pig", "frog"));
        Assert.Null(await Pull());
    }

    /// <summary>On the level before, the event already appears with a padlock, but nothing can be bought.</summary>
    [Fact]
    public async Task SellNothingBelowItsLevelOrOutsideItsTime()
    {
        await server.Change(player, record => record.Level = 11);
        Assert.NotNull(await Pull());
        await server.Change(player, record => record.Balances["AT"] = 100);
        await player.Refused(PURCHASE, new { TransactionId = "early" });

        await server.Change(player, record => record.Level = 12);
        server.Clock.SetUtcNow(firstDay.AddDays(10));
        player = await server.LogIn();
        await player.Refused(PURCHASE, new { TransactionId = "late" });
    }

    private static void Own(PlayerSession record, params string[] ids)
    {
        foreach (string id in ids)
            record.Write(OwnedItem.FEATURE, id, new OwnedItem(id, id, "CharacterItem", id));
    }

    private async Task<string?> FindAnimal() => (await Pull())!.Value.GetProperty("custom_data").GetProperty("liveop_animal").GetString();

    private async Task<JsonElement?> Pull() =>
        (await player.Pull(["AnimalChallenge"])).TryGetValue("AnimalChallenge", out JsonElement entry) ? entry : null;
}
