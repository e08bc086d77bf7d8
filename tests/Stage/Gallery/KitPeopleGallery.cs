using Kestrane.Ombrix;

namespace Kestrane.Stage;

/// <summary>The kit's views for players: their names and pictures, and their ranking.</summary>
[Asset("kitPeople", Label = "Gallery")]
internal sealed class KitPeopleGallery : CanvasLayout<KitMoment>
{
    public static readonly IReadOnlyList<RankedPlayer> Players =
    [
        new(1, "Mira", "fox", 12_480), new(2, "Captain Pepperoni", "penguin", 11_900), new(3, "Odo", "bear", 9_050), new(4, "Someone", null, 8_700),
        new(137, "A name as long as it may be", "raccoon", 420, IsOwn: true),
    ];

    protected override void Build(Rect screen, KitMoment moment)
    {
        screen.Fill().Page("Cup", "boat", "trophy");
        Rect column = screen.Column(gap: 24f).At(Spot.Top, y: 32f);
        NamePlate owner = column.Add(new NamePlateLayout()), stranger = column.Add(new NamePlateLayout());
        column.Area().Sized(10f, 50f);
        Podium podium = column.Add(new PodiumLayout());
        Rect list = column.Column(gap: 12f, padding: new(40f, 40f, 40f, 52f)).Background("panel");
        RankRow[] rows = [.. Players.Select(_ => list.Add(new RankRowLayout("trophy")))];

        moment.show = async () =>
        {
            owner.Render("Mina's island", "Level 10", "rabbit");
            stranger.Render("The most terrible pirate of all seas", "Level 3", null);
            podium.Render([.. Players.Take(3)]);
            for (int i = 0; i < rows.Length; i++)
                rows[i].Render(Players[i]);
            await moment.Clock.Delay(0.5f);
        };
    }
}

/// <summary>The animation of the podium at several moments, from top to bottom.</summary>
[Asset("kitPodiumRising", Label = "Gallery")]
internal sealed class KitPodiumRising : CanvasLayout<KitMoment>
{
    protected override void Build(Rect screen, KitMoment moment)
    {
        screen.Fill().Page("Cup");
        Rect grid = screen.Grid(columns: 1, gap: 110f).At(Spot.Middle);
        Podium[] podiums = [.. Enumerable.Range(0, 4).Select(_ => grid.Add(new PodiumLayout()).Hidden())];
        grid.SetScale(0.82f);

        moment.show = async () =>
        {
            // The animations start when the podiums are shown. The top one shows the earliest moment, so it starts last.
            for (int i = podiums.Length - 1; i >= 0; i--)
            {
                podiums[i].Show();
                podiums[i].Render([.. KitPeopleGallery.Players.Take(3)]);
                podiums[i].Rise();
                await moment.Clock.GameDelay(0.4f);
            }
        };
    }
}
