namespace Kestrane.Ombrix;

/// <summary>A card of the store: what one gets, how much of it, and at its foot the price.</summary>
internal class StoreItemLayout<TItem> : CanvasLayout<TItem> where TItem : StoreItem, new()
{
    public const float HEIGHT = 336f;
    protected const float BUTTON_WIDTH = 400f;
    private const float HOP_SECONDS = 0.26f, HOP = 0.06f;

    private static readonly string[] kinds = ["CN", "ST", "GM"];

    protected override void Build(Rect root, TItem item)
    {
        root.Sized(0f, HEIGHT).Background("card");
        Rect goods = root.Row(gap: 16f).At(Spot.Top, y: 12f);
        item.goods = goods.Add(new GoodsLayout());
        item.prizePanel = goods.Row().With<PrizePanel>();
        item.prizePanel.items = [.. kinds.Select(kind => new PrizePanelItemHolder { id = kind, template = new GoodsAmountLayout() })];
        item.prizePanel.others = new GoodsAmountLayout();

        item.priceButton = root.PriceButton("GM", 0, width: BUTTON_WIDTH);
        item.priceButton.At(Spot.Bottom, y: 28f);
        item.plainButton = root.SmallButton("", Look.Orange, BUTTON_WIDTH).At(Spot.Bottom, y: 28f).Breathes().Hidden();
        item.clickButton = item.priceButton.button;
        item.OnHop.Add(() => root.Animate(HOP_SECONDS, t => root.SetScale(1f + HOP * MathF.Sin(t * MathF.PI)), Curve.Linear));

        item.best = AddLabel(root, "Best", out _).PopsIn();
        item.salePercent = AddLabel(root, "", out Label percent).With<TextHolder>();
        item.salePercent.textEl = percent;
    }

    private static Rect AddLabel(Rect card, string text, out Label words)
    {
        Rect place = card.Area().Sized(172f, 172f).At(Spot.TopLeft, -36f, -44f).Hidden();
        Image label = place.Image("label").Fill();
        label.Transform.LocalAngles = new Vector3(0f, 0f, 135f);
        label.IgnoresPresses = true;
        words = place.Text(text, Look.Caption).Fill(new(44f, 50f, 12f, 50f));
        return place;
    }
}

internal sealed class StoreItemLayout : StoreItemLayout<StoreItem>;
