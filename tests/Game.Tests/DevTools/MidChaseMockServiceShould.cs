using Kestrane.Stage;
using Kestrane.Tolvik;

namespace Kestrane.Tests.DevTools;

public class MidChaseMockServiceShould
{
    [Fact]
    public void DescribeAChaseThatTheGameUnderstands()
    {
        using var game = new PlayedGame();
        var clock = new LentTime(new DateTimeOffset(2026, 3, 4, 23, 30, 0, TimeSpan.Zero));
        var mock = new MidChaseMockService(clock) { IsMidChaseAppliedToAlbum = true, TutorialCompleted = false };
        Dictionary<string, UserLiveopEvent> events = new() { ["SeasonalAlbums"] = new() };
        mock.CreateMidChaseLiveops(events);
        Assert.Null(Assert.Single(events).Value.custom_data);

        mock.MocksActive = true;
        mock.CreateMidChaseLiveops(events);
        Assert.Equal("""{"midchase_applied":true}""", events["SeasonalAlbums"].custom_data);
        UserLiveopEvent told = events["MidChase"];
        MidChaseEvent chase = game.Await(MidChaseEvent.Init(
            "MidChase", told.GetConfiguration()!, game.Client, new Catalog(new VCMultipliersData(), game.Host), told.ToConfig(playerLevel: 20)))!;

        DateTime now = clock.GetUtcNow().UtcDateTime;
        Assert.Equal(29 * 60 + 59, chase.GetSecondsRemaining(now, MidChasePhase.Active));
        Assert.Equal(24 * 3600 + 29 * 60 + 59, chase.GetSecondsRemaining(now, MidChasePhase.Passive));
        Assert.Equal((true, false, 2f), (chase.IsActive, chase.TutorialCompleted, chase.MultiplierValue));
        Assert.Equal(["mc_set_1", "mc_set_2"], chase.MidChaseSetIds);
        Assert.Equal(250u, chase.SetPrizes["mc_set_2"].prize_bundle.virtual_currencies!["ST"]);
    }
}
