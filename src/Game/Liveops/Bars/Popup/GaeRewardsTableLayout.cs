namespace Kestrane.Ombrix;

/// <summary>The sources of an event's points, side by side. With more than two groups, the third is partly visible and can be scrolled to.</summary>
internal sealed class GaeRewardsTableLayout(float width = 852f) : CanvasLayout<GaeRewardsTable>
{
    /// <summary>The gap between cards, and the visible part of the third one.</summary>
    private const float GAP = 20f, LOOKS_IN = 64f;

    /// <summary>The height for four sources.</summary>
    private const float HEIGHT = 384f;

    /// <summary>The width of a single group, as a share of the window.</summary>
    private const float ALONE = 0.72f;

    protected override void Build(Rect root, GaeRewardsTable table)
    {
        ScrollView window = root.Scroll(isHorizontal: true).Sized(width, HEIGHT);
        Rect cards = window.Content.Row(gap: GAP);
        table.gaeRewardsTableItemsHolder = cards;
        table.gaeRewardsTableItem = new Group((width - GAP) / 2f);
        table.OnShown.Add(count =>
        {
            window.Sized(count == 1 ? ALONE * width : width, HEIGHT);
            foreach (GaeRewardsTableItem group in table.gaeRewardsTableItems)
                group.SetWidth(count == 1 ? ALONE * width : (width - GAP - (count > 2 ? LOOKS_IN : 0f)) / 2f);
        });
    }

    private sealed class Group(float width) : CanvasLayout<GaeRewardsTableItem>
    {
        private const float PICTURE_SIZE = 76f, MARGIN = 36f, SOURCES_HEIGHT = 240f;

        protected override void Build(Rect root, GaeRewardsTableItem group)
        {
            Rect card = root.Column(gap: 10f, padding: new(16f, 12f, 16f, 26f)).Sized(width, HEIGHT).Background("cardGold");
            Rect head = card.Row(gap: 12f);
            Image picture = head.Image("star").Sized(PICTURE_SIZE, PICTURE_SIZE).PictureId("");
            group.heading = head.Text("", Look.Strong);
            picture.KeepsAspect = true;
            group.picture = picture.SceneObject.Get<DynamicImage>()!;
            Rect place = card.Area().Sized(width - MARGIN, SOURCES_HEIGHT);
            (group.card, group.height, group.row) = (card, SOURCES_HEIGHT, new Source((width - MARGIN) / 2f));
            group.rowParent = place.Lines(longest: 2, lineGap: 4f).At(Spot.Middle);
            group.margin = MARGIN;
        }
    }

    /// <summary>A source's points, with its name below.</summary>
    private sealed class Source(float width) : CanvasLayout<GaeRowText>
    {
        private const float HEIGHT = 118f, SIGN_SIZE = 62f, WORDS_HEIGHT = 44f;

        protected override void Build(Rect root, GaeRowText source)
        {
            root.Sized(width, HEIGHT);
            Rect worth = root.Row(gap: 4f).At(Spot.Top);
            source.amount = worth.Text("", Look.Number with { Size = 54f });
            Image sign = worth.Image("star").Sized(SIGN_SIZE, SIGN_SIZE).PictureId("");
            sign.KeepsAspect = true;
            source.rewardedFrom = root.Text("", Look.Strong with { Size = 34f }).Fill(new(8f, HEIGHT - WORDS_HEIGHT, 8f, 0f));
            source.rewardedFrom.IsOneLine = true;
        }
    }
}
