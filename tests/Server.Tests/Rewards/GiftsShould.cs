using Kestrane.Tolvik;

namespace Kestrane.Server.Tests;

public class GiftsShould
{
    /// <summary>The game opens a gift at once, whether it is the prize itself or part of a bundle.</summary>
    [Fact]
    public async Task GiveTheirContentAtOnce()
    {
        await using RunningServer server = await RunningServer.Start();
        TestPlayer player = await server.LogIn();
        Assert.Equal(10, await server.Look(player, record =>
        {
            long gems = record.Balances["GM"];
            server.Get<Prizes>().Give(record, "gift_1");
            return record.Balances["GM"] - gems;
        }));
    }

    /// <summary>The game uses a ticket that is itself the prize, without a bundle around it.</summary>
    [Theory]
    [InlineData("bar_x2_30m")]
    [InlineData("ticket_pack_1")]
    public async Task GiveTicketsWithoutABundle(string ticket)
    {
        await using RunningServer server = await RunningServer.Start();
        TestPlayer player = await server.LogIn();
        await server.Change(player, record =>
        {
            var prize = new PrizeBundle { bundle_id = ticket };
            server.Get<EventPrizes>().Pay(record, prize, multipliersId: null);
            Assert.Equal([WaitingSources.TICKET], Waiting(record));

            // A ticket that is shown with its prize isn't shown again.
            WaitingPrizes.Add(record, new WaitingPrize("won", WaitingSources.WHEEL, record.Level, prize));
            Assert.Equal([WaitingSources.WHEEL], Waiting(record));
        });

        string[] Waiting(PlayerSession record) => [.. server.Get<WaitingPrizes>().Get(record).Select(prize => prize.Source)];
    }
}
