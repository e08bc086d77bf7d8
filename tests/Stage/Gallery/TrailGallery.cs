using Kestrane.Ombrix;

namespace Kestrane.Stage;

/// <summary>The lotus trail at a certain moment of a visit.</summary>
/// <param name="steps">The number of places that the player moves after their arrival.</param>
/// <param name="apart">The number of places between two milestones.</param>
/// <param name="river">The common beginning of the names of its tiles.</param>
internal abstract class TrailGallery(
    int location, int steps = 0, int bet = 1, bool isMega = false, TrailPrizeType type = TrailPrizeType.Bundle, string river = "River",
    int apart = 30)
    : CanvasLayout<TrailMoment>
{
    protected override void Build(Rect root, TrailMoment moment)
    {
        moment.canvas = root.Fill().Add(new TrailCanvasLayout());
        (moment.location, moment.steps, moment.bet, moment.isMega, moment.type) = (location, steps, bet, isMega, type);
        (moment.river, moment.apart) = (river, apart);
    }
}

internal sealed class TrailMoment : Component, ITakesItsTime
{
    private const int LAST = 120;

    private static readonly Dictionary<int, TrailPrize> pattern = new()
    {
        [1] = Prize("CN", 12_500),
        [3] = Prize("ST", 2),
        [5] = Prize("", 0, TrailPrizeType.Double),
        [7] = Several("CN", "GM"),
        [9] = Prize("TS", 1) with { Rewards = new Dictionary<string, object?> { ["TS"] = SamplePictures.Prize("TS", 1) } },
        [10] = Prize("GM", 1),
    };

    private static readonly TrailPrize[] gifts =
    [
        Prize("ST", 4, TrailPrizeType.Milestone), Prize("CN", 50_000, TrailPrizeType.Milestone), Prize("GM", 5, TrailPrizeType.Milestone),
    ];

    [SceneData] internal TrailCanvas canvas = null!;
    [SceneData] internal int location, steps, bet, apart;
    [SceneData] internal bool isMega;
    [SceneData] internal TrailPrizeType type;
    [SceneData] internal string river = "";

    public async Task GetReady()
    {
        var milestones = new Dictionary<int, TrailPrize>();
        for (int place = apart; place < LAST; place += apart)
            milestones[place] = gifts[milestones.Count % gifts.Length] with { Location = place };
        milestones[LAST] = Prize("GM", 30, TrailPrizeType.GrandPrize) with { Location = LAST };
        await canvas.gamePlay.Render(
            new TrailViewModel(
                LAST + 1, 12, location, pattern, milestones,
                [$"Trail/{river}Right", $"Trail/{river}Straight", $"Trail/{river}Left"], $"Trail/{river}Spring"),
            "Characters/Fox");
        canvas.RenderProgress([.. milestones.Values], location);
        canvas.wheel.wheel.Render([1, 2, 3, 4, 5, 10], bet);
        canvas.wheel.betButton.Render(bet, BetTypes.mid, 1);
        canvas.wheel.tokensCounter.SetValue(37, 0);
        canvas.countdown.StartTimer(187_200);
        await canvas.gamePlay.player.Appear();
        await Clock.GameDelay(1f);
        if (steps > 0)
        {
            canvas.gamePlay.MoveTo(Prize("CN", 500, type) with { Location = location + steps }, bet, isMega, speed: 1f).Forget("Going up the river");
            canvas.progressBar.FillUpToScore(location + steps).Forget("Showing the way");
        }
    }

    private static TrailPrize Several(params string[] codes) => new(
        TrailPrizeType.Bundle, 0, codes.ToDictionary(code => code, _ => (object?)20L), codes.ToDictionary(code => code, _ => 20L),
        new Dictionary<string, long>());

    private static TrailPrize Prize(string code, long amount, TrailPrizeType type = TrailPrizeType.Bundle) => new(
        type, 0, new Dictionary<string, object?> { [code] = amount },
        new Dictionary<string, long> { [code] = amount }, new Dictionary<string, long>());
}

[Asset("trailRiver", Label = "Gallery")]
internal sealed class TrailRiver() : TrailGallery(location: 14);

[Asset("trailSpring", Label = "Gallery")]
internal sealed class TrailSpring() : TrailGallery(location: 114);

[Asset("trailRiverInTheEvening", Label = "Gallery")]
internal sealed class TrailEvening() : TrailGallery(location: 14, river: "Evening");

[Asset("trailRiverAtNight", Label = "Gallery")]
internal sealed class TrailNight() : TrailGallery(location: 110, river: "Night");

[Asset("trailHopMoving", Label = "Gallery")]
internal sealed class TrailHopMoving() : TrailGallery(location: 16, steps: 3);

[Asset("trailRiverOfManyGifts", Label = "Gallery")]
internal sealed class TrailManyGifts() : TrailGallery(location: 44, steps: 30, apart: 12);

[Asset("trailFlightMoving", Label = "Gallery")]
internal sealed class TrailFlightMoving() : TrailGallery(location: 95, steps: 25, bet: 5, isMega: true, TrailPrizeType.GrandPrize);
