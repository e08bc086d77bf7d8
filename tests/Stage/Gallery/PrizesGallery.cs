using Kestrane.Ombrix;

namespace Kestrane.Stage;

/// <summary>Prizes on their way from a popup to the balances behind it.</summary>
[Asset("prizes", Label = "Gallery")]
internal sealed class PrizesGallery : CanvasLayout<Animator>
{
    protected override void Build(Rect screen, Animator view)
    {
        screen.Fill().Background("sky");
        TopPanel balances = screen.Add(new TopPanelLayout()).At(Spot.TopLeft, 32f, 32f);
        Counter steps = screen.Add(new CounterLayout("step")).At(Spot.BottomRight, 32f, 64f);

        screen.Area().Fill().Background("shade");
        Rect panel = screen.Panel().At(Spot.Middle);
        panel.Ribbon("Prizes");
        Image gift = panel.Hero("gift");
        PrizeBar bar = panel.Add(new PrizeBarLayout(hasStops: true, width: 780f));
        PrizeGranter granter = screen.Add(new PrizeGranterLayout(balances, steps));

        view.State("Shown", 1f)
            .At(0f, () => balances.Init(new Dictionary<string, long> { ["CN"] = 3_400, ["GM"] = 12, ["XP"] = 7, ["SH"] = 1 }))
            .At(0f, () => bar.Render(100, 55, Of("GM", 50), false, [new(30, Of("ST", 10)), new(60, Of("CN", 5_000))], true).Forget("Showing a bar"))
            .At(0.55f, () => Fly("CN", 12_500))
            .At(0.8f, () => Fly("ST", 60))
            .At(0.7f, () => Fly("GM", 5));

        static Dictionary<string, object?> Of(string code, long amount) => new() { [code] = amount };

        void Fly(string code, long amount) => granter.GrantPrize(new Dictionary<string, long> { [code] = amount }, gift.Transform)
            .Forget("Flying a prize");
    }
}
