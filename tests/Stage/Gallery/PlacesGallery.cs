using Kestrane.Ombrix;

namespace Kestrane.Stage;

/// <summary>The main board with a badge in every place that events can use.</summary>
[Asset("boardPlaces", Label = "Gallery")]
internal sealed class PlacesGallery : CanvasLayout<BoardMoment>
{
    private static readonly (Place Place, string Picture, string Dye, int Seconds)[] badges =
    [
        (Place.Left1, "die", "Dice", 400_000), (Place.Left3, "gift", "Offer", 7_500),
        (Place.Right1, "sprout", "Pass", 2_000_000), (Place.Right2, "sunny", "Daily", 40_000), (Place.Right3, "chestGold", "Store", 754),
        (Place.Right4, "medal", "Cup", 0),
    ];

    protected override void Build(Rect root, BoardMoment view)
    {
        Rect page = root.Fill().Area().Fill(new(Bottom: MenuTabsLayout.HEIGHT));
        page.With<TimeTurns>();
        PrizeBar mission = page.Add(new PrizeBarLayout(hasStops: true, sign: "ticket", width: 600f, isFlat: true)).At(Place.Bar);
        Sticker[] stickers = [.. from badge in badges
            select page.Add(new StickerLayout(badge.Picture, $"sticker{badge.Dye}")).At(badge.Place)];

        TournamentBadge contest = page.Add(new ContestBadgeLayout("trophy", "Cup")).At(Place.Left2);

        view.level = 6;
        view.play = async _ =>
        {
            await mission.Render(
                2_000, 1_250, Of("CN", 5_000), milestonesData: [new(500, Of("ST", 10)), new(1_400, Of("GM", 5))], showCompletedMilestones: true);
            foreach ((Sticker sticker, var badge) in stickers.Zip(badges))
                sticker.Render(new()
                {
                    ["id"] = badge.Picture,
                    ["show_timer"] = badge.Seconds > 0,
                    ["seconds_remaining"] = badge.Seconds,
                    ["isLocked"] = false,
                });
            contest.Render(new() { ["id"] = "trophy", ["show_timer"] = true, ["seconds_remaining"] = 90_000, ["isLocked"] = false });
            contest.UpdateRank(12);
            page.Shout("Perfect!", Weight.Perfect);
            await view.Clock.Delay(0.5f);
        };
    }

    private static Dictionary<string, object?> Of(string code, long amount) => new() { [code] = amount };
}
