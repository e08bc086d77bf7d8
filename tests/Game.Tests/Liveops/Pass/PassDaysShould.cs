using Kestrane.Server;
using Kestrane.Stage;
using Kestrane.Tarnhold;

namespace Kestrane.Tests.Liveops;

public sealed class PassDaysShould
{
    private const string SEASON = "seasonpass_20260107";

    /// <summary>
    /// The player is on the season's last morning and in the hour after its end; in the full test also in the first days of the next
    /// season.
    /// </summary>
    [Theory]
    [InlineData(1, false)]
    [InlineData(2, true)]
    public void HaveEqualBooksFromTheLastLeavesToTheNextSeason(int seed, bool isGold)
    {
        var done = new HashSet<string>();
        using var player = new SimulatedPlayer(
            seed, trouble: Trouble.All, at: "2026-02-03T09:30:00Z",
            prepare: session =>
            {
                (session.Level, session.Balances["ST"]) = (13, 250);
                session.Write("season_pass", SEASON, new PassSeason(
                    SEASON, DateTimeOffset.Parse("2026-01-07T12:00:00Z"), DateTimeOffset.Parse("2026-02-03T11:00:00Z"), 46_400, isGold));
            });
        player.OnActed += action => done.Add(action);
        player.PlayDays(Length.Of(brief: 1, full: 10));

        Assert.Contains("a present from the vine", done);
        Assert.NotEmpty(player.Troubles);
        Assert.False(player.Managers.All<SeasonPassManager>().Single().HasCompletedSeasonPass());
    }
}
