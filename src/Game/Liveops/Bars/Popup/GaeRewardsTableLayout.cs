namespace Kestrane.Ombrix;

/// <summary>The sources of an event's points, side by side.</summary>
internal sealed class GaeRewardsTableLayout(float width = 852f) : CanvasLayout<GaeRewardsTable>
{
    private const float GAP = 20f;

    protected override void Build(Rect root, GaeRewardsTable table)
    {
        Rect cards = root.Row(gap: GAP);
        table.gaeRewardsTableItemsHolder = cards;
        table.gaeRewardsTableItem = new Group((width - GAP) / 2f);
    }

    private sealed class Group(float width) : CanvasLayout<GaeRewardsTableItem>
    {
        /// <summary>For four sources.</summary>
        private const float HEIGHT = 384f, PICTURE_SIZE = 88f;

        protected override void Build(Rect root, GaeRewardsTableItem group)
        {
            Rect card = root.Column(gap: 6f, padding: new(20f, 14f, 20f, 30f)).Sized(width, HEIGHT).Background("cardGold");
            Image picture = card.Image("star").Sized(PICTURE_SIZE, PICTURE_SIZE).PictureId("");
            picture.KeepsAspect = true;
            group.picture = picture.SceneObject.Get<DynamicImage>()!;
            (group.rowParent, group.row) = (card, new Line(width - 56f));
        }
    }

    private sealed class Line(float width) : CanvasLayout<GaeRowText>
    {
        private const float HEIGHT = 50f, SIGN_SIZE = 44f;

        protected override void Build(Rect root, GaeRowText line)
        {
            root.Sized(width, HEIGHT);
            line.rewardedFrom = root.Text("", Look.Small).At(Spot.Left);
            Image sign = root.Image("star").Sized(SIGN_SIZE, SIGN_SIZE).At(Spot.Right).PictureId("");
            sign.KeepsAspect = true;
            line.amount = root.Text("", Look.Number with { Size = 36f }).At(Spot.Right, SIGN_SIZE + 8f);
        }
    }
}
