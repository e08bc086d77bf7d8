using Kestrane.Ombrix;

namespace Kestrane.Stage;

/// <summary>The river at some moment of a visit.</summary>
/// <param name="steps">So far the player goes, once all is seen.</param>
/// <param name="river">What the names of its tiles begin with.</param>
internal abstract class TrailGallery(
    int location, int steps = 0, int bet = 1, bool isMega = false, TrailPrizeType type = TrailPrizeType.Bundle, string river = "River")
    : CanvasLayout<TrailMoment>
{
    protected override void Build(Rect root, TrailMoment moment)
    {
        moment.canvas = root.Fill().Add(new TrailCanvasLayout());
        (moment.location, moment.steps, moment.bet, moment.isMega, moment.type) = (location, steps, bet, isMega, type);
        moment.river = river;
    }
}

internal sealed class TrailMoment : Component, ITakesItsTime
{
    private static readonly Dictionary<int, TrailPrize> pattern = new()
    {
        [1] = Prize("CN", 12_500),
        [3] = Prize("ST", 2),
        [5] = Prize("", 0, TrailPrizeType.Double),
        [7] = Prize("CN", 20_700),
        [9] = Prize("TS", 1),
        [10] = Prize("GM", 1),
    };

    private static readonly Dictionary<int, TrailPrize> milestones = new()
    {
        [30] = Prize("ST", 4, TrailPrizeType.Milestone),
        [60] = Prize("CN", 50_000, TrailPrizeType.Milestone),
        [90] = Prize("GM", 5, TrailPrizeType.Milestone),
        [120] = Prize("GM", 30, TrailPrizeType.GrandPrize),
    };

    [SceneData] internal TrailCanvas canvas = null!;
    [SceneData] internal int location, steps, bet;
    [SceneData] internal bool isMega;
    [SceneData] internal TrailPrizeType type;
    [SceneData] internal string river = "";

    public async Task GetReady()
    {
        foreach ((int place, TrailPrize prize) in milestones.ToArray())
            milestones[place] = prize with { Location = place };
        await canvas.gamePlay.Render(
            new TrailViewModel(
                121, 12, location, pattern, milestones, [$"Trail/{river}Right", $"Trail/{river}Straight", $"Trail/{river}Left"], $"Trail/{river}Spring"),
            "Characters/Fox");
        await canvas.RenderProgress([.. milestones.Values], location);
        canvas.wheel.wheel.Render([1, 2, 3, 4, 5, 10], bet);
        canvas.wheel.betButton.Render(bet, BetTypes.mid, 1);
        canvas.wheel.tokensCounter.SetValue(37, 0);
        canvas.countdown.StartTimer(187_200);
        await canvas.gamePlay.player.Appear();
        await Clock.GameDelay(1f);
        if (steps > 0)
            canvas.gamePlay.MoveTo(Prize("CN", 500, type) with { Location = location + steps }, bet, isMega, speed: 1f).Forget("Going up the river");
    }

    private static TrailPrize Prize(string code, long amount, TrailPrizeType type = TrailPrizeType.Bundle) => new(
        type, 0, new Dictionary<string, object?> { [code] = amount }, new Dictionary<string, long> { [code] = amount }, new Dictionary<string, long>());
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

[Asset("trailFlightMoving", Label = "Gallery")]
internal sealed class TrailFlightMoving() : TrailGallery(location: 95, steps: 25, bet: 5, isMega: true, TrailPrizeType.GrandPrize);
