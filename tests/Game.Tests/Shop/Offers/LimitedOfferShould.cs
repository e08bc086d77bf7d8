using Kestrane.Ombrix;
using Kestrane.Stage;
using Kestrane.Tarnhold;
using Kestrane.Tolvik;

namespace Kestrane.Tests.Shop.Offers;

public sealed class LimitedOfferShould
{
    [Fact]
    public void ShrinkWhenItsCountdownSaysSo()
    {
        using var game = new HeadlessGame(typeof(Client).Assembly);
        DateTime now = game.Host.Clock.Provider.GetUtcNow().UtcDateTime;
        var offer = new LimitedOfferItem(
            new ServerStoreItem
            {
                id = "few",
                start_time = Dates.WriteServerDate(now),
                end_time = Dates.WriteServerDate(now.AddSeconds(100)),
                availability_reduction_rates = [100, 50, 20],
                playfab_store_item = new() { CustomData = new() { availability = 10 } },
            },
            catalogItem: null, game.Host);

        List<int> stock = [offer.GetReducedAvailability()];
        for (int step = 1; step < 3; step++)
        {
            int seconds = offer.GetSecondsBeforeNextReduction();
            game.Run(seconds - 1.5f);
            Assert.Equal(stock[^1], offer.GetReducedAvailability());
            game.Run(1.6f);
            stock.Add(offer.GetReducedAvailability());
        }

        Assert.Equal([10, 5, 2], stock);
    }
}
