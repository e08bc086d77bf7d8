namespace Kestrane.Tests.Shop;

public class StoreShould
{
    [Theory]
    [InlineData("daily_gems", "GM", 5)]
    [InlineData("steps_50", "ST", 50)]
    [InlineData("coins_200", "CN", 20_000)]
    public void SellWhatItShowsForWhatItSays(string id, string currency, long amount)
    {
        using var game = new PlayedStore(player => player.Balances["GM"] = 100);
        game.Open();
        long before = game.Player.GetCurrency(currency);

        game.Press(id);
        game.RunToEnd();

        Assert.Equal(before + amount, game.Player.GetCurrency(currency));
        game.AssertEqualBooks();
    }
}
