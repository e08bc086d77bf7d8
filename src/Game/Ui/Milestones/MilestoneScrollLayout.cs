namespace Kestrane.Ombrix;

/// <summary>
/// A bar with a plate for each milestone, which scrolls if they don't fit. The missing points are shown over the next milestone, and the number
/// of reached ones below the sign.
/// </summary>
/// <param name="dye">The event's colour.</param>
/// <param name="sign">The picture of what is counted.</param>
internal sealed class MilestoneScrollLayout(string dye, string sign, float width) : CanvasLayout<MilestoneScroll>
{
    private const float HEIGHT = 176f, BAR_HEIGHT = 68f, BAR_Y = -13f;
    private const float SIGN = 134f, BAR_START = 72f, GRAND = 128f;

    /// <summary>The space above and below the bar for plates and numbers, which are higher than it.</summary>
    private const float OVERHANG = 90f;

    private const float PLATE = 112f, REST = 0.88f;

    /// <summary>Milestones are at least this far apart.</summary>
    private const float SMALLEST_STEP = 144f;
    private const float SCROLL_SECONDS = 0.5f, GIVEN_SECONDS = 1.4f, GIVEN_RISE = 52f;

    protected override void Build(Rect root, MilestoneScroll track)
    {
        root.Sized(width, HEIGHT);
        root.Image("barTrack").Sized(width - BAR_START - GRAND / 2f, BAR_HEIGHT).At(Spot.Left, BAR_START, BAR_Y);

        // The last plate is exactly under the grand prize when the list is scrolled to its end.
        const float LIST_START = BAR_START + Bars.RIM;
        float listWidth = width - (GRAND - PLATE) / 2f - LIST_START;
        track.infiniteScroll = root.List(isHorizontal: true).Sized(listWidth, BAR_HEIGHT + 2f * OVERHANG).At(Spot.Left, LIST_START, BAR_Y);
        track.infiniteScroll.RoomAtStart = SIGN - LIST_START;
        track.scrollTime = SCROLL_SECONDS;

        Rect way = track.infiniteScroll.ScrollView.Content.Area().At(Spot.Left, track.infiniteScroll.RoomAtStart, 1f);
        track.bar = way.With<fillAnimation>();
        track.bar.rect = way.Image($"bar{dye}").Fill(new(Left: -track.infiniteScroll.RoomAtStart)).Rect;

        Image counted = root.Image(sign).Sized(SIGN, SIGN).At(Spot.Left, 0f, BAR_Y);
        Image grand = root.PrizePlate(GRAND, out track.prize).At(Spot.Right, y: BAR_Y);
        track.bar.OnReachCapacity += grand.Beat;
        AddCounter(counted, track);
        track.fit = Fit;
        Fit(1);

        void Fit(int count)
        {
            float room = listWidth - track.infiniteScroll.RoomAtStart, step = MathF.Max(SMALLEST_STEP, room / Math.Max(1, count));
            way.Sized(step * count, BAR_HEIGHT - 2f * Bars.RIM - 2f);
            track.seenShare = (step - PLATE) / step;
            track.itemLayout = new StopLayout(step, [counted.Rect, grand.Rect]);
        }
    }

    private static void AddCounter(Image counted, MilestoneScroll track)
    {
        Label level = counted.Text("", Look.Number with { Size = 40f }).At(Spot.Bottom, y: -12f);
        track.levelText = level.With<Counter>();
        (track.levelText.text, track.levelText.template, track.levelText.picture) = (level, "{0}/{1}", counted.Transform);
        track.levelText.OnBeat.Add(counted.Beat);

        // The added points rise while the bar fills.
        Label given = counted.Text("", Look.Heading).At(Spot.Middle).Hidden();
        track.amountGivenText = given.With<TextHolder>();
        (track.amountGivenText.textEl, track.amountGivenText.template) = (given, "+{0}");
        given.With<Animator>().State("Rise", GIVEN_SECONDS)
            .Track(t => given.Rect.AnchoredPosition = new Vector2(0f, GIVEN_RISE * t), Curve.OutQuad)
            .At(GIVEN_SECONDS, given.Hide);
        track.OnFillStarted.Add(() =>
        {
            given.Hide();
            given.Show();
        });
    }

    private sealed class StopLayout(float length, IReadOnlyList<Rect> covers) : MilestoneLayout(PLATE, REST, covers)
    {
        private const float DISTANCE_Y = 80f, DISTANCE_WIDTH = 260f, DISTANCE_HEIGHT = 52f;
        private static readonly TextStyle distance = Look.Number with { Size = 38f };

        protected override void Build(Rect root, Milestone milestone)
        {
            root.Sized(length, PLATE);
            Rect place = AddPlate(root, milestone).At(Spot.Right);
            Label missing = place.Text("", distance).Sized(DISTANCE_WIDTH, DISTANCE_HEIGHT).At(Spot.Middle, y: DISTANCE_Y);
            milestone.distanceToMilestone = missing.With<TextHolder>();
            (milestone.distanceToMilestone.textEl, milestone.distanceToMilestone.template) = (missing, "{0} to go");

            // The list ends with the last plate, and would cut off what stands out beside it.
            milestone.placeDistance = isLast =>
            {
                missing.Style = isLast ? distance with { Align = Spot.Right } : distance;
                missing.Rect.AnchoredPosition = new Vector2(isLast ? (PLATE - DISTANCE_WIDTH) / 2f - distance.OutlineWidth : 0f, DISTANCE_Y);
            };
        }
    }
}
