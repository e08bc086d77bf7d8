namespace Kestrane.Ombrix;

[Asset("mes")]
internal sealed class MesLayout : PopupLayout<MesPopup>
{
    private const int COLUMNS = 2, ITEMS = 6;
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

        Rect goods = panel.Grid(COLUMNS, GAP);
        for (int i = 0; i < ITEMS; i++)
        {
            StoreItem item = goods.Add(new StoreItemLayout()).Sized(ITEM_WIDTH, StoreItemLayout.HEIGHT);
            popup.items.Add(item);
            popup.soldMarks.Add(item.Image("tick").Sized(MARK_SIZE, MARK_SIZE).At(Spot.Bottom, y: 18f).Hidden());
        }

        panel.Text("Find tokens on pillars!", Look.Body);
    }
}
