/*
 * Builds a GaeBar whose progress is shown by a sun on an arc instead of a growing strip. The
 * counter's changes go to bar.FillBy, fillAnimation works on an invisible filling, and DayArc
 * reads that filling's right edge in each update to place the sun and color the dots.
 * DayArc.PlaceAt gives the positions of dots, prize and sun, so they share one curve.
 */
namespace Kestrane.Ombrix;

/// <summary>A bar in the form of a day: the sun shows the points, and the prize waits where it sets.</summary>
internal sealed class DayArcLayout : CanvasLayout<GaeBar>
{
    private const int DOTS = 33;
    private const float SUN_SIZE = 200f, PLATE_SIZE = 136f, STOP_SIZE = 96f;
    private const float SUN_SPEED = 2f;
    private const float COUNT_HEIGHT = 112f, COUNT_WIDTH = 240f;

    private static readonly Color noon = new(255, 244, 190, 235);

    protected override void Build(Rect root, GaeBar bar)
    {
        root.Sized(DayArc.WIDTH, DayArc.HEIGHT);
        DayArc arc = root.With<DayArc>();
        root.Image("cloud").Sized(190f, 88f).At(Spot.Bottom, -250f, 84f);
        root.Image("cloud").Sized(150f, 70f).At(Spot.Bottom, 262f, 120f);
        root.Image("island").Sized(270f, 270f).At(Spot.Bottom, y: 4f);
        // Dividing by DOTS - 1 puts the first dot at share 0 and the last at 1. Dot 16 has share
        // 0.5 and stands at the top, at (0, 370), lowered by half its size of 16.
        for (int i = 0; i < DOTS; i++)
        {
            Vector2 place = DayArc.PlaceAt(i / (DOTS - 1f));
            arc.dots.Add(root.Image("dot").Sized(16f, 16f).At(Spot.Bottom, place.X, place.Y - 8f));
        }

        Vector2 evening = DayArc.PlaceAt(1f);
        Image prize = root.PrizePlate(PLATE_SIZE, out bar.prize).At(Spot.Bottom, evening.X, evening.Y - PLATE_SIZE / 2f);
        bar.OnBarFull.Add(prize.Beat);
        // Keeps the sun at its place for a while after the bar is full, even if the filling
        // changes meanwhile.
        bar.OnBarFull.Add(arc.Rest);

        arc.sun = root.Area().At(Spot.Bottom);
        // With the pivot in the middle, DayArc can use PlaceAt's result as it is, without taking
        // off half the size.
        arc.sun.Pivot = new Vector2(0.5f);
        arc.sun.Image("glow").Sized(SUN_SIZE * 2.2f, SUN_SIZE * 2.2f).At(Spot.Middle).Color = noon;
        Image sun = arc.sun.Image("sunny").Sized(SUN_SIZE, SUN_SIZE).At(Spot.Middle).Breathes();

        arc.filling = root.Area().Fill().Area().Fill();
        bar.fillAnimation = root.With<fillAnimation>();
        (bar.fillAnimation.rect, bar.fillAnimation.speed) = (arc.filling, SUN_SPEED);
        Label count = arc.sun.Text("", Look.Number with { Size = 48f }).Sized(COUNT_WIDTH, 60f).At(Spot.Middle, y: COUNT_HEIGHT);
        bar.amountCounter = sun.With<Counter>();
        (bar.amountCounter.text, bar.amountCounter.template) = (count, "{0}/{1}");
        bar.amountCounter.picture = sun.Transform;
        bar.amountCounter.OnValueChange.Add(bar.FillBy);
        bar.amountCounter.OnBeat.Add(sun.Beat);
        bar.showPrizeEffectFromBar = true;
        bar.amountGivenText = arc.sun.Area().At(Spot.Middle, SUN_SIZE * 0.7f, SUN_SIZE * 0.2f).GivenAmount(Spot.Middle);

        // The arc holds the same list as the bar, so milestones added to it later are moved onto
        // the arc too.
        bar.stops = root.Area().Fill().With<BarStops>();
        (bar.stops.stop, bar.stops.size, arc.stops) = (new MilestoneBarLayout(STOP_SIZE), STOP_SIZE, bar.milestones);
        bar.stops.roomAtEnd = PLATE_SIZE * 0.6f;
    }
}
