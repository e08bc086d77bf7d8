namespace Kestrane.Server.Tests;

public class LuckShould
{
    /// <summary>Else a fault that one player meets couldn't be repeated where others play.</summary>
    [Fact]
    public async Task BeTheSameWhateverOthersDo()
    {
        (string alone, string _) = await Draw(isOtherBusy: false);
        (string among, string other) = await Draw(isOtherBusy: true);
        Assert.Equal(alone, among);
        Assert.NotEqual(among, other);
    }

    private static async Task<(string Player, string Other)> Draw(bool isOtherBusy)
    {
        await using RunningServer server = await RunningServer.Start();
        TestPlayer player = await server.LogIn(), other = await server.LogIn();
        string others = isOtherBusy ? await other.Call("GetFromBucket") : "";
        return (await player.Call("GetFromBucket"), others);
    }
}
