namespace Kestrane.Ombrix;

[Asset("mes")]
internal sealed class MesLayout : PopupLayout<MesPopup>
{
    private const int COLUMNS = 2, ROWS = 3;
    private const float ITEM_WIDTH = 444f, GAP = 16f, MARK_SIZE = 130f, TOKEN_SIZE = 84f;

    protected override float Width => 1032f;

    protected override void Build(Rect panel, MesPopup popup)
    {
        popup.title = panel.Ribbon("", "ribbonStore");
        Rect head = panel.Row(gap: 28f);
        Rect purse = head.Row(gap: 8f);
        popup.currency = purse.Image("store").Sized(TOKEN_SIZE, TOKEN_SIZE);
        popup.balance = purse.Text("", Look.Number with { Size = 60f });
        popup.popupTimer = head.Countdown();

        ScrollView view = panel.Scroll();
        popup.makeRoom = count => view.Sized(
            COLUMNS * ITEM_WIDTH + GAP, Math.Min(ROWS, (count + COLUMNS - 1) / COLUMNS) * (StoreItemLayout.HEIGHT + GAP));
        popup.makeRoom(0);
        Rect goods = view.Content.Grid(COLUMNS, GAP);
        popup.makeItem = () =>
        {
            StoreItem item = goods.Add(new StoreItemLayout()).Sized(ITEM_WIDTH, StoreItemLayout.HEIGHT);
            return (item, item.Image("tick").Sized(MARK_SIZE, MARK_SIZE).At(Spot.Bottom, y: 18f).Hidden());
        };

        panel.Text("Find tokens on pillars!", Look.Body);
    }
}
