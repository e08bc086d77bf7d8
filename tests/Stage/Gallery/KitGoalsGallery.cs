using Kestrane.Ombrix;

namespace Kestrane.Stage;

/// <summary>The kit's views for prizes, tasks and goods, on the page of an event.</summary>
[Asset("kitGoals", Label = "Gallery")]
internal sealed class KitGoalsGallery : CanvasLayout<KitMoment>
{
    protected override void Build(Rect screen, KitMoment moment)
    {
        screen.Fill().Page("Dice", "strawberry", "die", "cake");
        Rect column = screen.Column(gap: 10f).At(Spot.Top, y: 24f);
        PrizeBar picnic = column.Add(new PrizeBarLayout(dye: "Dice", hasStops: true, sign: "strawberry", width: 980f));
        PrizeBar mission = column.Add(new PrizeBarLayout(hasStops: true, sign: "ticket", width: 620f));
        PrizeBar full = column.Add(new PrizeBarLayout(dye: "Trail", hasStops: true, width: 760f));
        PrizeBar marks = column.Add(new PrizeBarLayout("Green", hasStops: true, sign: "hammer", width: 780f, hasPrizes: false));
        PrizeBar flat = column.Add(new PrizeBarLayout(hasStops: true, sign: "ticket", width: 600f, isFlat: true));

        Rect stickers = column.Row(gap: 12f);
        Sticker[] events =
            [.. from dye in (string[])["Dice", "Trail", "Pinata", "Rocket"] select stickers.Add(new StickerLayout("gift", $"sticker{dye}"))];
        Kestrane.Ombrix.Timer time = column.Countdown();

        Rect offers = column.Row(gap: 20f);
        Rect small = offers.Card(316f, 380f), large = offers.Card(316f, 380f), real = offers.Card(316f, 380f);
        foreach ((Rect card, string goods) in ((Rect, string)[])[(small, "coins"), (large, "coinPile"), (real, "chestGold")])
            card.Image(goods).Sized(200f, 200f);
        small.PriceButton("GM", 80);
        large.PriceButton("GM", 12_500, before: 18_000);
        PriceButton money = real.PriceButton("GM", 0);

        Rect prices = column.Row(gap: 20f);
        prices.PriceButton("GM", 45, before: 60, width: 420f);
        prices.PriceButton("GM", 12_500, before: 18_000).Sized(380f, 156f);
        PriceButton tooDear = prices.PriceButton("GM", 80, before: 120, width: 200f);
        tooDear.button.IsInteractable = false;

        Rect buttons = screen.Row(gap: 24f).At(Spot.BottomRight, 32f, 32f);
        Interactable spin = buttons.Add(new ActionButtonLayout("ticket", "SPIN"));
        buttons.Add(new BuildButtonLayout());
        buttons.Add(new ActionButtonLayout("die", "ROLL"));

        moment.show = async () =>
        {
            await Task.WhenAll(
                picnic.Render(65, 34, Of("Gift", 1),
                    milestonesData: [new(5, Of("ST", 20)), new(30, Of("CN", 50_000)), new(48, Of("GM", 5))], showCompletedMilestones: true),
                mission.Render(2_000, 1_250, Of("CN", 5_000), milestonesData: [new(1_900, Of("ST", 10))], showCompletedMilestones: true),
                flat.Render(2_000, 1_250, Of("CN", 5_000),
                    milestonesData: [new(500, Of("ST", 10)), new(1_200, Of("GM", 5))], showCompletedMilestones: true),
                full.Render(100, 100, Of("GM", 50), milestonesData: [new(30, Of("ST", 10)), new(60, Of("CN", 5_000))], showCompletedMilestones: true),
                marks.Render(50, 23,
                    milestonesData: [.. Enumerable.Range(0, 10).Select(i => new MilestoneBarData(i * 5))], showCompletedMilestones: true));
            foreach (Sticker sticker in events)
                sticker.Render(new() { ["id"] = "event", ["show_timer"] = true, ["seconds_remaining"] = 7_500, ["isLocked"] = false });
            time.StartTimer(754);
            money.Render("€4.99", "€9.99");
            spin.Lock(isLocked: true);
            await moment.Clock.Delay(1.2f);
        };
    }

    private static Dictionary<string, object?> Of(string code, long amount) => new()
    {
        [code] = code == "Gift" ? new Dictionary<string, object?> { ["dynamicImages"] = SamplePictures.Only("currency_sprite", "gift") } : amount,
    };
}
