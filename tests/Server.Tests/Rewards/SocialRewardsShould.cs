/*
 * Checks that the rewards for linking an account and for the like are paid no more than once. The
 * first depends on a link that the server has accepted, so the test asks before any link, after a
 * refused one and after a genuine one.
 */
namespace Kestrane.Server.Tests;

public class SocialRewardsShould
{
    [Fact]
    public async Task BeGivenOnceAndOnlyForARealLink()
    {
        await using RunningServer server = await RunningServer.Start();
        TestPlayer player = await server.LogIn();

        Assert.Equal("false", await player.Call("GrantFacebookReward"));
        await Assert.ThrowsAsync<Refusal>(() =>
            server.Change(player, record => server.Get<Logins>().Link(record, Logins.FACEBOOK, "invented token")));
        Assert.Equal("false", await player.Call("GrantFacebookReward"));
        await server.Change(player, record => server.Get<Logins>().Link(record, Logins.FACEBOOK, "genuine token"));
        Assert.Equal("true", await player.Call("GrantFacebookReward"));
        // The game knows by these words that nothing is due any more.
        Assert.Contains("item not found in user inventory: facebook_connected", (await player.Refused("GrantFacebookReward")).Message);

        await player.Call("GrantLikeUsReward");
        await player.Call("GrantLikeUsReward");
        // The like was claimed twice, but the sum has room for only one payment of it.
        Assert.Equal(100 + 50 + 25, await server.Look(player, record => record.Balances["ST"]));
        Assert.Equal("true", await server.Look(player, record => record.ReadOnlyData["facebook_like_us_claimed"]));
    }
}
