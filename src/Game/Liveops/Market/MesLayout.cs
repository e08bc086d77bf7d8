namespace Kestrane.Ombrix;

/// <summary>The merchant behind the counter, with the goods below.</summary>
[Asset("market")]
internal sealed class MesLayout : PopupLayout<MesPopup>
{
    private const int COLUMNS = 2;

    /// <summary>The number of visible rows. A long list shows half a row at its end, as a hint to scroll.</summary>
    private const float ROWS = 3f, ROWS_OF_MANY = 2.5f;
    private const float ITEM_WIDTH = 444f, GAP = 16f, TOKEN_SIZE = 76f;
    private const float STREET_WIDTH = COLUMNS * ITEM_WIDTH + GAP, STREET_HEIGHT = 310f;

    protected override float Width => 1032f;

    protected override void Build(Rect panel, MesPopup popup)
    {
        popup.title = panel.Ribbon("", "ribbonStore");
        AddStreet(panel, popup);

        ScrollView view = panel.Scroll();
        SoftEdges.AddTo(view);
        popup.makeRoom = count =>
        {
            int rows = (count + COLUMNS - 1) / COLUMNS;
            view.Sized(STREET_WIDTH, (rows <= ROWS ? rows : ROWS_OF_MANY) * (StoreItemLayout.HEIGHT + GAP));
        };
        popup.makeRoom(0);
        Rect goods = view.Content.Grid(COLUMNS, GAP);
        popup.makeItem = () => goods.Add(new GoodLayout());
    }

    private static void AddStreet(Rect panel, MesPopup popup)
    {
        Image street = panel.Image("cardBlue").Sized(STREET_WIDTH, STREET_HEIGHT).PictureId("popup_scene");
        Rect view = street.Area().Fill(new(8f, 8f, 8f, 14f));
        view.With<Mask>();
        Image background = view.Image("white").Fill().PictureId("background_image");
        background.Picture = null;
        view.Image("rays").Sized(1100f, 1100f).At(Spot.Middle).Turns();
        view.Image("stall").Sized(700f, 300f).At(Spot.Bottom, y: -44f);
        view.Image("raccoon").Sized(216f, 216f).At(Spot.Bottom, y: 34f).Breathes().PictureId("merchant");
        view.Image("chestGold").Sized(150f, 150f).At(Spot.Bottom, -210f, 62f);
        view.Image("gem").Sized(104f, 104f).At(Spot.Bottom, 156f, 70f);
        view.Image("coins").Sized(120f, 120f).At(Spot.Bottom, 250f, 66f);
        view.Image("awningStore").Sized(760f, 92f).At(Spot.Top, y: -6f);

        Rect purse = street.Chip().At(Spot.BottomLeft, 20f, 22f);
        popup.currency = purse.Image("store").Sized(TOKEN_SIZE, TOKEN_SIZE).PictureId("currency_sprite");
        popup.balance = purse.Text("", Look.Number with { Size = 52f });
        popup.popupTimer = street.Countdown().At(Spot.Top, y: -10f);
        popup.hint = street.Chip().At(Spot.BottomRight, 20f, 22f).Text("", Look.Caption);
    }

    private sealed class GoodLayout : CanvasLayout<MesGood>
    {
        protected override void Build(Rect root, MesGood good)
        {
            root.Sized(ITEM_WIDTH, StoreItemLayout.HEIGHT);
            good.item = root.Add(new StoreItemLayout()).Fill();
            Rect task = root.Chip().At(Spot.Bottom, y: 122f).Hidden();
            (good.task, good.taskText) = (task, task.Text("", Look.Caption));
        }
    }
}
