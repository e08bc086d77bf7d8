using Kestrane.Ombrix;
using Kestrane.Tarnhold;

namespace Kestrane.Stage;

/// <summary>A running booster, and a second one that is just arriving.</summary>
[Asset("boosters", Label = "Gallery")]
internal sealed class BoostersGallery : CanvasLayout<BoardMoment>
{
    protected override void Build(Rect root, BoardMoment view)
    {
        (view.level, view.goesOn) = (6, true);
        view.play = async _ =>
        {
            Router router = view.Host.Scenes.Find<Router>()!;
            GaeBar bar = router.Put(Place.Bar, "gaeBar", new GaeBarLayout());
            await bar.Render(BarSamples.Describe(), BarSamples.SCORE, timer: null, isReloaded: false, isWithDelay: false, isLock: false);
            var boosters = new GameBoosterView(router);
            boosters.ShowBadges(Describe("IslandBoom", 700), addedDuration: 0);
            Arrive(boosters).Forget("Showing a booster");
            await view.Clock.Delay(0.1f);
        };
    }

    private static async Task Arrive(GameBoosterView boosters)
    {
        Dictionary<string, object?> loot = Describe("StealCraze", 1_800);
        await boosters.ShowPrizeEffect("StealCraze", Task.FromResult(loot), images: null);
        boosters.ShowBadges(loot, addedDuration: 1_800);
    }

    private static Dictionary<string, object?> Describe(string name, int seconds) => new()
    {
        ["booster_name"] = name,
        ["seconds_remaining"] = seconds,
        ["duration"] = 1_800,
        ["multiplier"] = 2,
    };
}
