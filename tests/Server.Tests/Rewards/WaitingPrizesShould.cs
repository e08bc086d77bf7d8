using Kestrane.Tolvik;

namespace Kestrane.Server.Tests;

public class WaitingPrizesShould
{
    /// <summary>The order also holds for prizes of the same level, and when a prize is paid later than it was promised.</summary>
    [Fact]
    public async Task ComeInTheOrderInWhichThePlayerGotThem()
    {
        await using RunningServer server = await RunningServer.Start();
        TestPlayer player = await server.LogIn();
        foreach ((string id, bool isPaid) in ((string, bool)[])[("c", false), ("a", true), ("b", true), ("c", true)])
            await server.Change(player, record => WaitingPrizes.Add(record, new WaitingPrize(id, WaitingSources.RAID, 5, IsPaid: isPaid)));

        Assert.Equal(["c", "a", "b"], (await player.Call<List<WaitingPrize>>("GetWaitingPrizes")).Select(prize => prize.Id));
    }

    /// <summary>A login settles tickets that are left over, but the game still has to use that of a prize that it will show.</summary>
    [Theory]
    [InlineData("guess_ticket_bundle", "CreateMinigame", "ticketId", "guess_basic")]
    [InlineData("wheel_ticket_bundle", "GrantPromotionGameReward", "game_id", "wheel_basic")]
    public async Task KeepTheirTicketOverALogin(string bundle, string procedure, string key, string ticket)
    {
        await using RunningServer server = await RunningServer.Start();
        TestPlayer player = await server.LogIn("hers");
        var prize = new PrizeBundle { bundle_id = bundle };
        await server.Change(player, record =>
        {
            server.Get<EventPrizes>().Pay(record, prize, multipliersId: null);
            server.Get<EventPrizes>().Pay(record, prize, multipliersId: null);
            WaitingPrizes.Add(record, new WaitingPrize("present", WaitingSources.UNLOCK, 5, prize));
        });

        player = await server.LogIn("hers");
        Assert.Contains(await player.Call<List<WaitingPrize>>("GetWaitingPrizes"), waiting => waiting.Id == "present");
        await player.Call("StrikeWaitingPrizes", new { ids = new[] { "present" } });
        var request = new Dictionary<string, string> { [key] = ticket };
        await player.Call(procedure, request);

        player = await server.LogIn("hers");
        await player.Refused(procedure, request);
    }
}
