namespace Kestrane.Ombrix;

[Asset("unlocks_scroll_popup")]
internal sealed class UnlockScrollLayout : PopupLayout<UnlockScrollPopup>
{
    private const int SEEN = 4;
    private const float ROW = 160f, GAP = 12f;
    private const float WIDTH = 780f;

    /// <summary>The marks are small, because the bar has one for every level.</summary>
    private const float MARK = 20f;

    protected override void Build(Rect panel, UnlockScrollPopup popup)
    {
        panel.Ribbon("What's next?");
        popup.progressBar = panel.Add(new PrizeBarLayout("Green", hasStops: true, sign: "hammer", width: WIDTH, hasPrizes: false, markSize: MARK));

        // Islands have different numbers of buildings. The bar takes them all for the current one, so its numbers would be wrong.
        popup.progressBar.amountCounter.template = " ";
        popup.scroller = panel.Scroll().Sized(WIDTH, SEEN * (ROW + GAP));
        SoftEdges.AddTo(popup.scroller);
        Rect rows = popup.scroller.Content.Column(gap: GAP);
        popup.makeItem = () => AddRow(rows);
    }

    private static UnlockScrollItem AddRow(Rect rows)
    {
        Rect row = rows.Row(gap: 24f, padding: new(24f, 8f, 24f, 16f)).Background("row").Sized(WIDTH, ROW);
        UnlockScrollItem item = row.With<UnlockScrollItem>();
        item.OnNext.Add(isNext => row.SceneObject.Get<Image>()!.Picture = row.Host.Assets.GetPicture(isNext ? "cardGold" : "row"));

        Image island = row.Image("stickerBlue").Sized(104f, 104f);
        item.islandNumberTextHolder = island.With<TextHolder>();
        item.islandNumberTextHolder.textEl = island.Text("", Look.Number);
        item.tick = island.Image("tick").Sized(48f, 48f).At(Spot.BottomRight, -10f, -6f);
        item.islandInfoText = row.Area().Grow().Text("", Look.Strong).At(Spot.Left);

        row.Image("gift").Sized(108f, 108f).PictureId("unlock");
        return item;
    }
}
