/*
 * Builds trails, plates, a table and a list of winnings without data, and stores in the KitMoment
 * a function that fills them with samples. The function captures the views made in Build, renders
 * them, and opens tooltips once the rendering is done. Stops, Sources and Of make the sample data.
 */
using Kestrane.Ombrix;

namespace Kestrane.Stage;

/// <summary>
/// Views that grow with their data: trails with many prizes, plates with several prizes, and a list of everything that was won so far.
/// </summary>
[Asset("growing", Label = "Gallery")]
internal sealed class GrowingGallery : CanvasLayout<KitMoment>
{
    protected override void Build(Rect screen, KitMoment moment)
    {
        screen.Fill().Page("Trail", "lotus");
        MilestoneScroll high = screen.Add(new MilestoneScrollLayout("Trail", "lotus", width: 760f)).At(Spot.TopLeft, 28f, 20f);
        Rect column = screen.Column(gap: 40f).At(Spot.Middle);
        PrizeBar close = column.Add(new PrizeBarLayout("Dice", hasStops: true, sign: "strawberry", width: 980f));
        PrizeBar full = column.Add(new PrizeBarLayout("Gold", hasStops: true, sign: "corn", width: 600f, isFlat: true));
        Rect plates = column.Row(gap: 80f);
        plates.PrizePlate(170f, out PrizePanel several);
        PrizePanel gifts = plates.Prizes();
        GaeRewardsTable table = column.Add(new GaeRewardsTableLayout());
        Winnings won = screen.Add(new WinningsLayout()).At(Spot.BottomLeft, 40f, 36f);

        moment.show = async () =>
        {
            // Shared by the gifts plate and the winnings, as is the pack below.
            Dictionary<string, object?> gift = new()
            {
                ["dynamicImages"] = SamplePictures.Only("currency_sprite", "gift"),
                ["prizes"] = Of(("ST", 30), ("GM", 10), ("CN", 5_000)),
            };
            Dictionary<string, object?> pack = new()
            {
                ["dynamicImages"] = SamplePictures.Only("currency_sprite", "packMedium"),
                ["PackId"] = "pack_2",
                ["Weight"] = 4,
                ["tooltipButtonUrl"] = "pages/cards.html",
            };
            // Nine stops lie at 100 to 900, so 530 falls between the fifth and the sixth.
            high.Render(
                [.. Stops(9, 100).Select((stop, i) => new MilestoneViewModel(i, stop.prizes, stop.goal))],
                Of(("GM", 50)), 530, countCurrentLevel: false);
            // The stops of the first bar crowd at 20, 40 and 60, with one more at 900 of 1,000;
            // the second bar is full, 600 of 600. The renderings are awaited together, because the
            // tooltips below need rendered items.
            await Task.WhenAll(
                table.Render([.. from section in (string[])["lotus", "hammer", "key"] select Sources(section)], []),
                close.Render(
                    1_000, 820, Of(("GM", 50)), milestonesData: [.. Stops(3, 20), new(900, Of(("CN", 5_000)))], showCompletedMilestones: true),
                full.Render(600, 600, Of(("GM", 50), ("ST", 20), ("CN", 1_000)), milestonesData: Stops(5, 100), showCompletedMilestones: true),
                several.Render(Of(("CN", 12_500), ("ST", 60), ("GM", 5))),
                gifts.Render(new Dictionary<string, object?> { ["Gift"] = gift, ["PackTicket"] = pack }),
                won.Render(
                    Of(("CN", 12_500)), Of(("SH", 1), ("CN", 500)),
                    new Dictionary<string, object?> { ["Gift"] = gift, ["PackTicket"] = pack }, Of(("ST", 10))));
            high.ShowCurrentMilestoneTooltip();
            // Skips inactive items, and throws if no active one is left, as Last needs a match.
            gifts.Items.SelectMany(holder => holder.AllItems).Last(item => item.SceneObject.IsActive).tooltip!.Open();
            await moment.Clock.Delay(1f);
        };
    }

    /// <summary>
    /// The second row has no image_address, to cover a source without a picture.
    /// </summary>
    private static Dictionary<string, object?> Sources(string picture) => new()
    {
        ["rowsData"] = new List<Dictionary<string, object?>>
        {
            new() { ["id"] = picture, ["title"] = "Blocked attack", ["prize"] = 10, ["image_address"] = picture },
            new() { ["id"] = "more", ["title"] = "A few", ["prize"] = 1_500 },
        },
    };

    /// <summary>
    /// Counts from 1, so no stop lies at 0; every third has two prizes. Stops(3, 20) gives 20 with
    /// 2,500 CN, 40 with 5,000 CN, and 60 with 5 GM and 10 ST.
    /// </summary>
    private static MilestoneBarData[] Stops(int count, int apart) =>
        [.. Enumerable.Range(1, count).Select(i => new MilestoneBarData(i * apart, i % 3 == 0 ? Of(("GM", 5), ("ST", 10)) : Of(("CN", 2_500 * i))))];

    /// <summary>
    /// A code may come only once, as ToDictionary throws on a duplicate key.
    /// </summary>
    private static Dictionary<string, object?> Of(params (string Code, long Amount)[] prizes) =>
        prizes.ToDictionary(prize => prize.Code, prize => (object?)prize.Amount);
}
