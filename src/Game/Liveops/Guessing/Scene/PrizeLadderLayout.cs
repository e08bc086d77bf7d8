namespace Kestrane.Ombrix;

/// <summary>A ladder with a prize on each rung, and the grand prize on top. Of a long ladder, the part around the current rung is seen.</summary>
/// <param name="moreHats">The ids of the rungs that bring one more hat, which lies on them.</param>
internal sealed class PrizeLadderLayout(IReadOnlySet<string> moreHats) : CanvasLayout<MilestoneScroll>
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
        ladder.itemLayout = new RungLayout([grand.Rect], moreHats);
        ladder.fit = count => root.Sized(PLATE + 2f * MARGIN, Math.Min(count, MOST_STEPS) * STEP + MARGIN);
    }

    private static void AddBeam(Rect parent, float width, float height, Spot spot, float x = 0f, bool goesOn = false)
    {
        Image beam = parent.Image("white").Sized(width, height).At(spot, x);
        beam.Color = woodEdge;
        beam.Image("white").Fill(goesOn ? new(Left: 3f, Right: 3f) : new(3f, 3f, 5f, 5f)).Color = wood;
    }

    private sealed class RungLayout(IReadOnlyList<Rect> covers, IReadOnlySet<string> moreHats) : MilestoneLayout(PLATE, REST, covers)
    {
        protected override void Build(Rect root, Milestone milestone)
        {
            root.Sized(PLATE + 2f * MARGIN, STEP);
            AddBeam(root, PLATE - BEAM, BEAM, Spot.Bottom);
            foreach (float x in (float[])[-55f, 55f])
                AddBeam(root, BEAM, STEP, Spot.Bottom, x, goesOn: true);
            AddPlate(root, milestone).At(Spot.Middle);

            Image hat = milestone.plate.ExtraHat();
            milestone.OnRender.Add(() => hat.SceneObject.SetActive(moreHats.Contains(milestone.id)));
            milestone.OnComplete.Add(hat.Hide);
        }
    }
}

internal static class ExtraHats
{
    private const float SIZE = 64f;

    /// <summary>Adds a hidden sign that says that there is one more hat to choose from. A dark hat can only be seen before something light.</summary>
    public static Image ExtraHat(this Component plate)
    {
        Image ground = plate.Image("dot").Sized(SIZE, SIZE).At(Spot.TopRight, -10f, -10f).Hidden();
        Image hat = ground.Image("topHat").Sized(SIZE * 0.8f, SIZE * 0.8f).At(Spot.Middle);
        (ground.IgnoresPresses, hat.IgnoresPresses) = (true, true);
        return ground;
    }
}
