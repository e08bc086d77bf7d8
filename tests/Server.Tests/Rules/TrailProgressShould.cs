using Kestrane.Tolvik;

namespace Kestrane.Server.Tests;

/// <summary>
/// A trail of 30 places with a milestone at 10 and the grand prize at its end. Every sixth place holds a prize, and the one before it a double.
/// </summary>
public class TrailProgressShould
{
    private readonly Dictionary<int, TrailPrize> pattern = new()
    {
        [0] = new TrailPrize { type = TrailPrize.BUNDLE_PRIZE },
        [5] = new TrailPrize { type = TrailPrize.DOUBLE_PRIZE },
    };

    private readonly TrailProgress trail;

    public TrailProgressShould() => trail = new TrailProgress(30, 6, pattern, new Dictionary<int, TrailPrize>
    {
        [29] = new TrailPrize { type = TrailPrize.GRAND_PRIZE },
        [10] = new TrailPrize { type = TrailPrize.MILESTONE_PRIZE },
    });

    [Theory]
    [InlineData(0, 6, "6 bundle")]
    [InlineData(0, 4, "4 empty")]
    [InlineData(6, 4, "10 milestone")]
    [InlineData(8, 4, "10 milestone, 12 bundle")]
    [InlineData(3, 2, "5 double, 7 empty")]
    [InlineData(0, 5, "5 double, 10 milestone")]
    [InlineData(5, 6, "10 milestone, 11 double, 17 empty")]
    [InlineData(17, 6, "23 double, 29 grand_prize")]
    [InlineData(25, 50, "29 grand_prize")]
    [InlineData(29, 1, "")]
    public void StopWhereAMoveLeads(int location, int steps, string stops)
    {
        Assert.Equal(stops, Describe(trail.GetTrailStops(location, steps, ignorePathPrizes: false)));

        // Asking again gives the same stops, because asking uses nothing up.
        Assert.Equal(stops, Describe(trail.GetTrailStops(location, steps, ignorePathPrizes: false)));
        Assert.Equal(TrailPrize.DOUBLE_PRIZE, pattern[5].type);
    }

    [Theory]
    [InlineData(3, 2, "5 empty")]
    [InlineData(8, 4, "10 milestone, 12 empty")]
    [InlineData(8, 2, "10 milestone")]
    [InlineData(25, 50, "29 grand_prize")]
    public void CountOnlyMilestonesWhenPathPrizesAreIgnored(int location, int steps, string stops) =>
        Assert.Equal(stops, Describe(trail.GetTrailStops(location, steps, ignorePathPrizes: true)));

    private static string Describe(IEnumerable<TrailPrize> stops) => string.Join(", ", stops.Select(stop => $"{stop.location} {stop.type}"));
}
