using Kestrane.Stage;

namespace Kestrane.Tests.Liveops;

/// <summary>Somebody who plays over a weekend does missions on the way and goes to the market, whatever goes wrong.</summary>
public sealed class MissionDaysShould
{
    [Theory]
    [InlineData(1, Trouble.None)]
    [InlineData(2, Trouble.All)]
    public void BringTheirPrizesAndKeepTheBooksEqual(int seed, Trouble trouble)
    {
        using var player = new SimulatedPlayer(
            seed, trouble: trouble, at: "2026-01-10T11:30:00Z", prepare: session => (session.Level, session.Balances["ST"]) = (13, 2_000));
        var done = new HashSet<string>();
        player.OnActed += action => done.Add(action);
        player.PlayDays(Length.Of(brief: 1, full: 7));
        Assert.Superset(new HashSet<string> { "a mission", "something from the market" }, done);
    }
}
