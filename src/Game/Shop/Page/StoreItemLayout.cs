namespace Kestrane.Ombrix;

/// <summary>A card in the store, with the item's prizes, their amount, and the price at the bottom.</summary>
internal class StoreItemLayout<TItem> : CanvasLayout<TItem> where TItem : StoreItem, new()
{
    public const float HEIGHT = 336f;
    protected const float BUTTON_WIDTH = 400f, AMOUNTS_WIDTH = 204f;

    /// <summary>Leaves space above the amounts for the old amount and the number of items that are left.</summary>
    private const float AMOUNTS_HEIGHT = 124f;

    /// <summary>The most prizes that fit in one line. More need several lines, which leaves less space above them.</summary>
    private const int MOST_IN_A_LINE = 2;
    private const float HOP_SECONDS = 0.26f, HOP = 0.06f;

    /// <summary>The old amount, above the current one.</summary>
    private const float OLD_AMOUNT = 108f;

    private static readonly string[] kinds = [Currencies.COINS, Currencies.STEPS, Currencies.GEMS, Currencies.SHIELDS, Currencies.ANIMAL_TOKENS];

    protected override void Build(Rect root, TItem item)
    {
        root.Sized(0f, HEIGHT).Background("card");
        Rect goods = root.Row(gap: 12f).At(Spot.Top, y: 12f);
        item.goods = goods.Add(new GoodsLayout());
        item.details = item.goods.With<PrizeTooltip>();
        item.prizePanel = AddAmounts(goods.Fitted(AMOUNTS_WIDTH, AMOUNTS_HEIGHT));

        item.priceButton = root.PriceButton(Currencies.GEMS, 0, width: BUTTON_WIDTH);
        item.priceButton.At(Spot.Bottom, y: 28f);
        item.plainButton = root.SmallButton("", Look.Orange, BUTTON_WIDTH).At(Spot.Bottom, y: 28f).Breathes().Hidden();
        item.clickButton = item.priceButton.button;
        item.adText = "Read";
        AddEnd(root, item);
        item.OnHop.Add(() => root.Animate(HOP_SECONDS, t => root.SetScale(1f + HOP * MathF.Sin(t * MathF.PI)), Curve.Linear));

        item.best = AddLabel(root, "Best", out _).PopsIn();
        item.salePercent = AddLabel(root, "", out Label percent).With<TextHolder>();
        item.salePercent.textEl = percent;
        Label old = root.Text("", Look.Number).At(Spot.Top, OLD_AMOUNT, 10f);
        old.StrikeOut();
        item.oldPrize = old.With<TextHolder>();
        item.oldPrize.textEl = old;
        StandAbovePrizes(item, old);
    }

    /// <summary>Makes a number at the top of the card smaller when there are so many prizes that it would cover them.</summary>
    protected static void StandAbovePrizes(TItem item, Label number) =>
        item.prizePanel!.OnShown.Add(count => number.Style = count > MOST_IN_A_LINE ? Look.Caption : Look.Number);

    private static PrizePanel AddAmounts(Rect place)
    {
        PrizePanel panel = place.With<PrizePanel>();
        panel.shelf = place.Lines(MOST_IN_A_LINE, gap: 16f);
        panel.items = [.. kinds.Select(kind => new PrizePanelItemHolder { id = kind, template = new GoodsAmountLayout(kind) })];
        panel.others = new GoodsAmountLayout("Gift");
        panel.OnShown.Add(count =>
        {
            foreach (GoodsAmount amount in panel.SceneObject.GetAllBelow<GoodsAmount>())
            {
                amount.picture!.SceneObject.SetActive(count > 1);
                amount.text.Style = count > 1 ? Look.Number with { Size = 64f } : Look.BigNumber;
            }
        });
        return panel;
    }

    /// <summary>A grey button with a tick, for an item that is sold out.</summary>
    private static void AddEnd(Rect root, TItem item)
    {
        Image taken = root.Image("cardGrey").Fill().Hidden();
        taken.Rect.SiblingIndex = 0;
        Image tick = item.goods!.Image("tick").Sized(76f, 76f).At(Spot.BottomRight, -14f, 22f).Hidden();
        Label soldOut = root.Text("Sold out", Look.Number).At(Spot.Bottom, y: 52f).Hidden();
        item.OnToggle.Add(isActive =>
        {
            taken.SceneObject.SetActive(!isActive);
            tick.SceneObject.SetActive(!isActive);
            item.clickButton!.SceneObject.SetActive(isActive);
            soldOut.SceneObject.SetActive(!isActive && item is not StoreDailyItem);
        });
    }

    private static Rect AddLabel(Rect card, string text, out Label words)
    {
        Rect place = card.Area().Sized(172f, 172f).At(Spot.TopLeft, -36f, -44f).Hidden();
        Image label = place.Image("label").Fill();
        label.Transform.LocalAngles = new Vector3(0f, 0f, 135f);
        label.IgnoresPresses = true;

        // The text is beside the label's hole, in two lines, because it would be too small in one.
        words = place.Text(text, Look.Caption with { Size = 30f }).Sized(96f, 76f).At(Spot.Middle, 20f);
        return place;
    }
}

internal sealed class StoreItemLayout : StoreItemLayout<StoreItem>;
