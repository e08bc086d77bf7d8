using Kestrane.Server;
using Kestrane.Stage;

namespace Kestrane.Tests.Liveops;

public sealed class PartnersDaysShould
{
    [Theory]
    [InlineData(1, Trouble.None)]
    [InlineData(2, Trouble.All)]
    public void FinishHousesWithEqualBooks(int seed, Trouble trouble)
    {
        using var player = new SimulatedPlayer(
            seed, trouble: trouble, at: "2026-01-20T19:00:00Z", prepare: session => (session.Level, session.Balances["ST"]) = (9, 600));
        var done = new HashSet<string>();
        int houses = 0;
        player.OnActed += action =>
        {
            done.Add(action);
            houses = player.Server.Look(player.Player.GetPlayFabId(), session => player.Server.Get<BarnRaising>() is var barns
                && barns.Find(session) is { } found
                ? found.Progress.Partners.Count(partner => barns.House.Trail.IsCompleted(partner.Location)) : houses);
        };

        player.PlayDays(Length.Of(brief: 1, full: 4));
        Assert.Contains("a turn for a barn", done);
        Assert.True(houses >= Length.Of(brief: 0, full: 2), $"Only {houses} houses were finished.");
    }
}
