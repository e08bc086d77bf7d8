namespace Kestrane.Ombrix;

[Asset("unlocks_scroll_popup")]
internal sealed class UnlockScrollLayout : PopupLayout<UnlockScrollPopup>
{
    private const int LEVELS = 30;
    private const int SEEN = 4;
    private const float ROW = 172f;
    private const float WIDTH = 780f;

    protected override void Build(Rect panel, UnlockScrollPopup popup)
    {
        panel.Ribbon("What's next?");
        popup.progressBar = panel.Add(new PrizeBarLayout("Green", LEVELS, sign: "hammer", WIDTH, hasPrizes: false));

        Rect window = panel.Area().Sized(WIDTH, SEEN * ROW);
        window.With<Mask>();
        Rect rows = window.Column(gap: 12f);
        rows.Pivot = new Vector2(0.5f, 1f);
        rows.At(Spot.Top);
        for (int i = 0; i < LEVELS; i++)
            popup.unlockItems.Add(AddRow(rows));

        popup.uiScroller = rows.With<UIScroller>();
        popup.uiScroller.rectTransform = rows;
        popup.uiScroller.points = [.. Enumerable.Range(0, LEVELS).Select(i => new Vector2(0f, Math.Clamp(i - 1, 0, LEVELS - SEEN) * ROW))];
    }

    private static UnlockScrollItem AddRow(Rect rows)
    {
        Rect row = rows.Row(gap: 24f, padding: new(24f, 8f, 24f, 16f)).Background("row").Sized(WIDTH, ROW - 12f);
        UnlockScrollItem item = row.With<UnlockScrollItem>();

        Image island = row.Image("stickerBlue").Sized(104f, 104f);
        item.islandNumberTextHolder = island.With<TextHolder>();
        item.islandNumberTextHolder.textEl = island.Text("", Look.Number);
        item.islandInfoText = row.Area().Grow().Text("", Look.Strong).At(Spot.Left);

        DynamicImage picture = row.Image("gift").Sized(108f, 108f).With<DynamicImage>();
        (picture.Id, picture.image) = ("unlock", picture.SceneObject.Get<Image>()!);
        item.dynamicImageHolder = row.With<DynamicImageHolder>();
        item.dynamicImageHolder.dynamicImages.Add(picture);
        return item;
    }
}
