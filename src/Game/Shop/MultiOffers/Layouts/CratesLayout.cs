namespace Kestrane.Ombrix;

/// <summary>The crates hang on a rope, and whoever takes them all gets what is above them.</summary>
[Asset("cratesPopup")]
internal sealed class CratesLayout : OfferLayout<MultiOfferPopup>
{
    private const float HEIGHT = 1480f, BOARD_HEIGHT = 580f, BOARD_TOP = 290f, ABOVE_MIDDLE = 40f;
    private const float ROPE = 930f;
    private const int SEEN = 3, MOST_CRATES = 8;

    private static readonly Color ahead = new(226, 178, 116);

    protected override void Build(Rect root, MultiOfferPopup popup)
    {
        root.Waves(-700f, start: 0.5f, Merchant.Far);
        root.Waves(-750f, start: 0f, Merchant.Near);
        Rect stage = root.Area().Sized(1080f, HEIGHT).At(Spot.Middle, y: ABOVE_MIDDLE);
        Rect board = stage.MerchantBoard(940f, BOARD_HEIGHT, out Label title, out Timer time).At(Spot.Top, y: BOARD_TOP);
        (popup.title, popup.defaultTitle, popup.popupTimer, popup.timeText) = (title, "Take them all!", time, time.text);
        popup.grandPrizePanel = AddGrandPrize(board);

        Rect rope = stage.Image("rope").At(Spot.Top, y: ROPE).Rect;
        Rect line = stage.Area().Sized(1f, 1f).At(Spot.Top, -Crate.PITCH, ROPE - 10f);
        for (int i = 0; i <= SEEN; i++)
        {
            StoreMultiOfferItem crate = line.Add(new CrateLayout()).At(Spot.Top, i * Crate.PITCH).Hidden();
            crate.OnClose.Add(() => Pull(rope));
            popup.storeMultiOfferItems.Add(crate);
        }

        popup.offersPresentedAmount = SEEN;
        popup.closePopupAfterPurchase = false;
        Image blocker = root.Image("white").Fill(Panels.BEYOND).Hidden();
        blocker.Color = Color.Transparent;
        popup.uiBlocker = blocker;
        popup.ShowsWhereMoreIs(root);
        popup.close = root.WayOut(HEIGHT / 2f - BOARD_TOP + ABOVE_MIDDLE);
    }

    private static MultiOfferGrandPrizePanel AddGrandPrize(Rect board)
    {
        MultiOfferGrandPrizePanel panel = board.Area().Fill().With<MultiOfferGrandPrizePanel>();
        panel.prizePanel = panel.Row(gap: 30f).At(Spot.Top, y: 170f).Stock(kind => new CrateGoodsLayout(kind, 220f));
        Rect way = panel.Row(gap: 10f).At(Spot.Bottom, y: 48f);
        Image[] marks = [.. Enumerable.Range(0, MOST_CRATES).Select(_ => way.Image("dot").Sized(54f, 54f))];
        panel.OnProgressUpdated.Add(progress =>
        {
            for (int i = 0; i < marks.Length; i++)
            {
                bool isTaken = i < progress.Taken;
                marks[i].SceneObject.SetActive(i < progress.All);
                marks[i].Picture = panel.Host.Assets.GetPicture(isTaken ? "tick" : "dot");
                marks[i].Color = isTaken ? Color.White : ahead;
            }

            if (progress.Taken > 0)
                marks[Math.Min(progress.Taken, marks.Length) - 1].Beat();
        });
        panel.OnUnlocking.Add(() => panel.prizePanel.BigJoy().Forget("Being glad about the grand prize"));
        panel.afterGrantDelay = 1f;
        return panel;
    }

    /// <summary>By one crate: so many turns that it looks the same afterwards.</summary>
    private static void Pull(Rect rope)
    {
        Vector2 place = rope.AnchoredPosition with { X = 0f };
        rope.Animate(Crate.PULL_SECONDS, t => rope.AnchoredPosition = place - new Vector2(t < 1f ? Crate.PITCH * t : 0f, 0f), Curve.InOutCubic);
    }
}
