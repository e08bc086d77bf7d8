/*
 * Builds the popup in which crates hang side by side, and leaves only the content of the board to
 * its subclasses. Build is sealed: it sets up the stage, title and timer, calls FillBoard, and
 * then adds the purse, the rope, the crates and the controls below them. The popup receives
 * references to all parts it has to drive. When a crate closes, Pull shifts the rope for as long
 * as the crates' own closing time, so that both seem to move as one.
 */
namespace Kestrane.Ombrix;

/// <summary>A row of crates on a rope, some of them visible at a time, below a board that shows the offer's subject.</summary>
internal abstract class CrateLineLayout(string title, float boardHeight = 580f) : OfferLayout<MultiOfferPopup>
{
    protected const int SEEN = 3;
    private const float HEIGHT = 1480f, BOARD_BOTTOM = 870f, ABOVE_MIDDLE = 40f;
    private const float ROPE = 930f;

    protected abstract void FillBoard(Rect board, MultiOfferPopup popup);

    protected sealed override void Build(Rect root, MultiOfferPopup popup)
    {
        // The board's lower edge stays at 870, 60 above the rope, so a shorter board starts
        // further down: 870 - 580 = 290, but 870 - 430 = 440.
        float top = BOARD_BOTTOM - boardHeight;
        root.Waves(-700f, start: 0.5f, Merchant.Far);
        root.Waves(-750f, start: 0f, Merchant.Near);
        Rect stage = root.Area().Sized(1080f, HEIGHT).At(Spot.Middle, y: ABOVE_MIDDLE);
        Rect board = stage.MerchantBoard(940f, boardHeight, out Label name, out Timer time).At(Spot.Top, y: top);
        (popup.title, popup.defaultTitle, popup.popupTimer, popup.timeText) = (name, title, time, time.text);
        FillBoard(board, popup);
        AddPurse(board.Row(gap: 16f).At(Spot.Bottom, y: -32f), popup);

        Rect rope = stage.Image("rope").At(Spot.Top, y: ROPE).Rect;
        // A copy on either side, one rope's width away, keeps the ends out of sight while Pull
        // shifts the rope.
        foreach (float end in (float[])[-rope.Size.X, rope.Size.X])
            rope.Image("rope").At(Spot.Middle, end);
        Rect line = stage.Area().Sized(1f, 1f).At(Spot.Top, -Crate.PITCH, ROPE - 10f);
        // Makes one crate more than are seen. From the middle they hang at -1, 0, 1 and 2 pitches,
        // so the fourth waits on the right for its turn.
        for (int i = 0; i <= SEEN; i++)
        {
            StoreMultiOfferItem crate = line.Add(new CrateLayout()).At(Spot.Top, i * Crate.PITCH).Hidden();
            crate.OnClose.Add(() => Pull(rope));
            popup.storeMultiOfferItems.Add(crate);
        }

        popup.buyAllButton = stage.Add(new AllCratesLayout()).At(Spot.Top, y: ROPE + 486f).Hidden();
        popup.tosText = stage.Terms().At(Spot.Top, y: ROPE + 640f);
        popup.offersPresentedAmount = SEEN;
        popup.closePopupAfterPurchase = false;
        Image blocker = root.Image("white").Fill(Panels.BEYOND).Hidden();
        blocker.Color = Color.Transparent;
        popup.uiBlocker = blocker;
        Action<string> say = popup.ShowsWhereMoreIs(root);
        popup.OnLockedPress.Add(reason => say(reason switch
        {
            MultiOfferPopup.LockReason.Key => "Another crate has the key!",
            MultiOfferPopup.LockReason.Limit => "You have taken all that you may.",
            _ => "First the one before it!",
        }));
        // Turns the board's top into a height above the middle of the root: with a board of 580
        // that is 740 - 290 + 40 = 490.
        popup.close = root.WayOut(HEIGHT / 2f - top + ABOVE_MIDDLE);
    }

    /// <summary>Shows the player's balances, and how many purchases are left.</summary>
    private static void AddPurse(Rect purse, MultiOfferPopup popup)
    {
        popup.balances = purse.Balances();
        popup.availability = purse.Text("", Look.Number).Hidden();
    }

    /// <summary>Moves the rope by one crate. The number of turns leaves its look unchanged.</summary>
    private static void Pull(Rect rope)
    {
        // Starts from X = 0 and not from the current X, so a pull that begins during another one
        // can't leave the rope displaced. Halfway the rope is half a pitch to the left, and at t =
        // 1 it is back at 0.
        Vector2 place = rope.AnchoredPosition with { X = 0f };
        rope.Animate(Crate.PULL_SECONDS, t => rope.AnchoredPosition = place - new Vector2(t < 1f ? Crate.PITCH * t : 0f, 0f), Curve.InOutCubic);
    }
}
