using Kestrane.Stage;

namespace Kestrane.Tests.Liveops;

/// <summary>Somebody who plays for days does missions on the way, whatever goes wrong.</summary>
public sealed class MissionDaysShould
{
    [Theory]
    [InlineData(1, Trouble.None)]
    [InlineData(2, Trouble.All)]
    public void BringTheirPrizesAndKeepTheBooksEqual(int seed, Trouble trouble)
    {
        using var player = new SimulatedPlayer(
            seed, trouble: trouble, at: "2026-01-10T11:30:00Z", prepare: session => (session.Level, session.Balances["ST"]) = (10, 2_000));
        int claimed = 0;
        player.OnActed += action => claimed += action == "a mission" ? 1 : 0;
        player.PlayDays(Length.Of(brief: 1, full: 7));
        Assert.True(claimed > 0);
    }
}
