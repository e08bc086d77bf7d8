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
}
