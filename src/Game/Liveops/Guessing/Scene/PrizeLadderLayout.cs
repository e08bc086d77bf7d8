namespace Kestrane.Ombrix;

/// <summary>A ladder with a prize on each rung, and the grand prize on top. Of a long ladder, the part around the current rung is seen.</summary>
internal sealed class PrizeLadderLayout : CanvasLayout<MilestoneScroll>
{
    private const float PLATE = 134f, REST = 0.69f, STEP = 124f;
    private const int MOST_STEPS = 7;
    private const float BEAM = 20f;

    /// <summary>The room for amounts that are wider than their plate, and for the part that hangs below the lowest plate.</summary>
    private const float MARGIN = 12f;

    private static readonly Color wood = new(240, 180, 108), woodEdge = new(148, 84, 44);

    protected override void Build(Rect root, MilestoneScroll ladder)
    {
        ladder.infiniteScroll = root.List().Fill();
        ladder.infiniteScroll.RoomAtEnd = MARGIN;
        (ladder.scrollTime, ladder.removeMilestoneDelay, ladder.decreaseBarDelay) = (0.4f, 0.2f, 0.2f);

        // The highest rung is under the grand prize when the list is scrolled to its end.
        Image grand = root.PrizePlate(PLATE, out ladder.prize).At(Spot.Top, y: (STEP - PLATE) / 2f);
        ladder.itemLayout = new RungLayout([grand.Rect]);
        ladder.fit = count => root.Sized(PLATE + 2f * MARGIN, Math.Min(count, MOST_STEPS) * STEP + MARGIN);
    }

    private static void AddBeam(Rect parent, float width, float height, Spot spot, float x = 0f, bool goesOn = false)
    {
        Image beam = parent.Image("white").Sized(width, height).At(spot, x);
        beam.Color = woodEdge;
        beam.Image("white").Fill(goesOn ? new(Left: 3f, Right: 3f) : new(3f, 3f, 5f, 5f)).Color = wood;
    }

    private sealed class RungLayout(IReadOnlyList<Rect> covers) : MilestoneLayout(PLATE, REST, covers)
    {
        protected override void Build(Rect root, Milestone milestone)
        {
            root.Sized(PLATE + 2f * MARGIN, STEP);
            AddBeam(root, PLATE - BEAM, BEAM, Spot.Bottom);
            foreach (float x in (float[])[-55f, 55f])
                AddBeam(root, BEAM, STEP, Spot.Bottom, x, goesOn: true);
            AddPlate(root, milestone).At(Spot.Middle);
        }
    }
}
