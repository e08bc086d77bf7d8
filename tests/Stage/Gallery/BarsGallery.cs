using Kestrane.Ombrix;

namespace Kestrane.Stage;

/// <summary>An event's bar on the board: points fly to it, and it fills past a stop.</summary>
[Asset("gaeBar", Label = "Gallery")]
internal sealed class BarsGallery : CanvasLayout<BoardMoment>
{
    private const int GOAL = 200, SCORE = 50, GAIN = 60;

    protected override void Build(Rect root, BoardMoment view)
    {
        Rect page = root.Fill().Area().Fill(new(Bottom: MenuTabsLayout.HEIGHT));
        GaeBar bar = page.Add(new GaeBarLayout()).At(Place.Bar);
        GaeBar trail = page.Add(new GaeBarLayout("Trail", "paw")).At(Spot.Top, y: 330f);
        GaeBar large = page.Add(new GaeBarLayout("Dice", "strawberry", width: 900f, stops: 4, isFlat: false)).At(Spot.Top, y: 470f);
        PrizeUi flights = page.Area().Fill().With<PrizeUi>();
        PrizeGranter granter = flights.With<PrizeGranter>();
        granter.prizeUi = flights;

        view.level = 6;
        view.play = async _ =>
        {
            List<Dictionary<string, object?>> art = [new() { ["id"] = "points", ["image_address"] = "sprout" }];
            granter.AddPoints("GA", bar, art);
            await Task.WhenAll(Show(bar, art), Show(trail, null), Show(large, null));
            bar.UpdateTime("2D:4H:10M");
            Task flight = granter.GrantPrize(new Dictionary<string, long> { ["GA"] = GAIN });
            await view.Clock.Delay(0.6f);
            bar.UpdateAmountGivenText(GAIN);
            await bar.FillToStop(GAIN, isEnd: false);
            await flight;
        };
    }

    private static Task Show(GaeBar bar, List<Dictionary<string, object?>>? art) => bar.Render(
        new Dictionary<string, object?>
        {
            ["currentMission"] = new Dictionary<string, object?> { ["goal"] = GOAL },
            ["prizes"] = Of("GM", 5),
            ["milestonesPrize"] = new List<MilestoneBarData> { new(70, Of("CN", 12_500)), new(140, Of("ST", 10)) },
            ["dynamicImages"] = art,
        },
        SCORE, timer: null, isReloaded: false, isWithDelay: false, isLock: false);

    private static Dictionary<string, object?> Of(string code, long amount) => new() { [code] = amount };
}
