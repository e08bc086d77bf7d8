using Kestrane.Ombrix;

namespace Kestrane.Stage;

/// <summary>The bars of events on the board. Points fly to one of them, and it fills past a goal; another one has come out of its badge.</summary>
[Asset("gaeBar", Label = "Gallery")]
internal sealed class BarsGallery : CanvasLayout<BoardMoment>
{
    private const int GAIN = 60;

    protected override void Build(Rect root, BoardMoment view)
    {
        Rect page = root.Fill().Area().Fill(new(Bottom: MenuTabsLayout.HEIGHT));
        GaeBar bar = page.Add(new GaeBarLayout()).At(Place.Bar);
        TournamentBadge trail = page.Add(new TournamentBadgeLayout("lotus", "Trail", "paw")).At(Place.Left2);
        TournamentBadge pass = page.Add(new TournamentBadgeLayout("sprout", "Pass", isRight: true)).At(Place.Right3);
        PrizeUi flights = page.Area().Fill().With<PrizeUi>();
        PrizeGranter granter = flights.With<PrizeGranter>();
        granter.prizeUi = flights;

        (view.level, view.goesOn) = (6, true);
        view.play = async board =>
        {
            Dictionary<string, object?> data = BarSamples.Describe();
            granter.AddPoints("GA", bar, (List<Dictionary<string, object?>>)data["dynamicImages"]!);
            await bar.Render(data, BarSamples.SCORE, timer: null, isReloaded: false, isWithDelay: false, isLock: false);
            bar.UpdateTime("2D:4H:10M");
            await bar.RenderExtraReward(new ExtraRewardViewModel(new Dictionary<string, object?> { ["GM"] = 5L }, 3_000, 0, isClaimed: false));
            await bar.ActivateBooster(1_200, 1_800);
            foreach ((TournamentBadge badge, string points) in ((TournamentBadge, string)[])[(trail, "paw"), (pass, "step")])
            {
                await badge.Render(
                    new(BarSamples.Describe(points)) { ["id"] = points, ["show_timer"] = true, ["seconds_remaining"] = 187_000 },
                    timer: null, showGae: true);
                await badge.ParticleEffectEnter();
            }

            Rect player = page.Area();
            player.Position = player.FromWindow(board.playerController.Transform.WindowPoint);
            Fly(player.Transform).Forget("Flying points");
            await view.Clock.Delay(0.3f);
        };

        async Task Fly(Transform player)
        {
            granter.GrantPrize(new Dictionary<string, long> { ["GA"] = GAIN }, player).Forget("Flying points");
            await view.Clock.Delay(0.6f);
            bar.UpdateAmountGivenText(GAIN);
            await bar.FillToStop(GAIN, isEnd: false);
        }
    }
}
