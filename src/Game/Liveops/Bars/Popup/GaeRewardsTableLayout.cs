namespace Kestrane.Ombrix;

/// <summary>The sources of an event's points, side by side. Of more than two groups the third looks in at the edge, and can be swiped to.</summary>
internal sealed class GaeRewardsTableLayout(float width = 852f) : CanvasLayout<GaeRewardsTable>
{
    /// <summary>Of a card, when there are more.</summary>
    private const float GAP = 20f, LOOKS_IN = 64f;

    /// <summary>For four sources.</summary>
    private const float HEIGHT = 384f;

    protected override void Build(Rect root, GaeRewardsTable table)
    {
        ScrollView window = root.Scroll(isHorizontal: true).Sized(width, HEIGHT);
        Rect cards = window.Content.Row(gap: GAP);
        table.gaeRewardsTableItemsHolder = cards;
        table.gaeRewardsTableItem = new Group((width - GAP) / 2f);
        table.OnShown.Add(count =>
        {
            window.Sized(count == 1 ? (width - GAP) / 2f : width, HEIGHT);
            foreach (GaeRewardsTableItem group in table.gaeRewardsTableItems)
                group.SetWidth((width - GAP - (count > 2 ? LOOKS_IN : 0f)) / 2f);
        });
    }

    private sealed class Group(float width) : CanvasLayout<GaeRewardsTableItem>
    {
        private const float PICTURE_SIZE = 88f, MARGIN = 56f;

        protected override void Build(Rect root, GaeRewardsTableItem group)
        {
            Rect card = root.Column(gap: 6f, padding: new(20f, 14f, 20f, 30f)).Sized(width, HEIGHT).Background("cardGold");
            Rect head = card.Row(gap: 12f);
            Image picture = head.Image("star").Sized(PICTURE_SIZE, PICTURE_SIZE).PictureId("");
            group.heading = head.Text("", Look.Strong);
            picture.KeepsAspect = true;
            group.picture = picture.SceneObject.Get<DynamicImage>()!;
            (group.rowParent, group.row) = (card, new Line(width - MARGIN));
            group.margin = MARGIN;
        }
    }

    private sealed class Line(float width) : CanvasLayout<GaeRowText>
    {
        private const float HEIGHT = 50f, SIGN_SIZE = 44f, AMOUNT_WIDTH = 112f;

        protected override void Build(Rect root, GaeRowText line)
        {
            root.Sized(width, HEIGHT);
            line.rewardedFrom = root.Text("", Look.Small with { Align = Spot.Left }).Fill(new(Right: AMOUNT_WIDTH));
            line.rewardedFrom.IsOneLine = true;
            Image sign = root.Image("star").Sized(SIGN_SIZE, SIGN_SIZE).At(Spot.Right).PictureId("");
            sign.KeepsAspect = true;
            line.amount = root.Text("", Look.Number with { Size = 36f }).At(Spot.Right, SIGN_SIZE + 8f);
        }
    }
}
