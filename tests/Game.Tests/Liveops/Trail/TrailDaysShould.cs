using Kestrane.Server;
using Kestrane.Stage;

namespace Kestrane.Tests.Liveops;

public sealed class TrailDaysShould
{
    [Theory]
    [InlineData(1, Trouble.None)]
    [InlineData(2, Trouble.All)]
    public void LeadToTheSpringWithEqualBooks(int seed, Trouble trouble)
    {
        using var player = new SimulatedPlayer(
            seed, trouble: trouble, at: "2026-01-06T19:00:00Z", prepare: session => (session.Level, session.Balances["ST"]) = (9, 600));
        int spins = 0, phase = 1;
        player.OnActed += action =>
        {
            spins += action == "a turn of the wheel" ? 1 : 0;
            phase = player.Server.Look(player.Player.GetPlayFabId(), session =>
                player.Server.Get<LotusTrail>().Find(session)?.Progress.Phase ?? phase);
        };

        player.PlayDays(Length.Of(brief: 1, full: 4));
        Assert.True(spins >= Length.Of(brief: 3, full: 60), $"The player has only spun {spins} times.");
        Assert.True(phase >= Length.Of(brief: 1, full: 3), $"The player has only got to phase {phase}.");
    }
}
