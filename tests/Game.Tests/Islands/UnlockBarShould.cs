using System.Net;
using Kestrane.Stage;
using Kestrane.Tests.Backend;
using Kestrane.Tolvik;

namespace Kestrane.Tests.Islands;

public sealed class UnlockBarShould : IDisposable
{
    private const string UNLOCKS = """
        {"unlockBarIsActive":true,"unlocks":[{"level":3,"unlockId":0},{"level":5,"unlockId":9,"prizeBundleId":"a present"},{"level":8,"unlockId":4}]}
        """;

    private readonly FaultyNetwork network = new();
    private readonly PlayedGame game;

    public UnlockBarShould() => game = new PlayedGame(network.Wrap);

    public void Dispose() => game.Dispose();

    /// <summary>
    /// Each case has the stored level and fill of the bar and the player's level and buildings, then the bar that results from them.
    /// </summary>
    [Theory]
    [InlineData(0, 0, 4, 2, 4, 2, true)]
    [InlineData(4, 5, 5, 1, 4, 5, true)]
    [InlineData(3, 5, 5, 1, 5, 1, true)]
    [InlineData(5, 6, 5, 4, 5, 4, true)]
    [InlineData(5, 6, 5, 7, 5, 6, true)]
    [InlineData(6, 0, 5, 3, 5, 3, true)]
    [InlineData(7, 2, 8, 3, 8, 2, false)]
    public void CatchUpWithThePlayer(int barLevel, int barFill, int level, int completed, int newBarLevel, int newFill, bool isActive)
    {
        UnlockBar bar = Open(barLevel, barFill, level, completed);
        Assert.Equal((newBarLevel, newFill, isActive), (bar.GetBarLevel(), bar.GetBarFill(), bar.IsActive()));
    }

    [Fact]
    public void BeSwitchedOffWithoutSettings()
    {
        UnlockBar bar = Open(0, 0, 2, 1, "nothing that could be read");
        Assert.Equal((false, 0, 0), (bar.IsActive(), bar.MaxUnlockLevel, bar.CurrentUnlock().level));
    }

    [Fact]
    public void MoveOnOnlyWhenThePresentWasGiven()
    {
        UnlockBar bar = Open(4, 5, 5, 0);
        network.Answer = request => request.RequestUri!.AbsolutePath.EndsWith("GrantUnlockPrize", StringComparison.Ordinal)
            ? FaultyNetwork.Reply(HttpStatusCode.NotFound, """{"code":5,"message":"Not here"}""") : null;
        Assert.ThrowsAny<Exception>(() => game.Await(bar.GrantCurrentUnlock(5)));
        Assert.Equal((4, 5), (bar.GetBarLevel(), bar.GetBarFill()));

        // The server hasn't heard of the new level yet.
        network.Answer = _ => null;
        Assert.ThrowsAny<Exception>(() => game.Await(bar.GrantCurrentUnlock(5)));
        Assert.Equal((4, 5), (bar.GetBarLevel(), bar.GetBarFill()));

        network.Answer = _ => FaultyNetwork.Reply(HttpStatusCode.OK, """{"payload":"{\"Level\":5}"}""");
        Assert.Equal(UnlockId.Prize, game.Await(bar.GrantCurrentUnlock(5)).Reached.unlockId);
        Assert.Equal((5, 0), (bar.GetBarLevel(), bar.GetBarFill()));
    }

    private UnlockBar Open(int barLevel, int barFill, int level, int completed, string unlocks = UNLOCKS)
    {
        game.Host.Preferences.SetInt("unlock_bar_level", barLevel);
        game.Host.Preferences.SetInt("unlock_bar_fill", barFill);
        var titles = new TitleData();
        titles.Init(new() { ["unlock_config"] = unlocks });
        return new UnlockBar(game.Client, titles, game.Host.Preferences, level, completed);
    }
}
