namespace Kestrane.Ombrix;

internal sealed class BuildingRewardsLayout(float width) : CanvasLayout<PrizePanel>
{
    private const float PICTURE_SIZE = 60f;

    private static readonly string[] currencies =
    [
        Currencies.STARS, Currencies.STEPS, Currencies.COINS, Currencies.GEMS, Currencies.SHIELDS, Currencies.ANIMAL_TOKENS
    ];

    protected override void Build(Rect root, PrizePanel panel)
    {
        panel.shelf = root.Fitted(width).Row(gap: 18f);
        foreach (string code in currencies)
        {
            Rect prize = AddPrize(panel.shelf, code, out TextHolder amount, out _).Hidden();
            PrizeTextHolder item = prize.With<PrizeTextHolder>();
            (item.textHolder, amount.useToKMB) = (amount, true);
            panel.items.Add(new PrizePanelItemHolder { id = code, prizeItem = item });
        }

        panel.others = new OtherLayout();
    }

    private static Rect AddPrize(Rect parent, string picture, out TextHolder amount, out Image image)
    {
        Rect row = parent.Row(gap: 4f);
        image = row.Image(picture).Sized(PICTURE_SIZE, PICTURE_SIZE);
        image.KeepsAspect = true;
        Label text = row.Text("", Look.Strong);
        amount = text.With<TextHolder>();
        (amount.textEl, amount.template) = (text, "+{0}");
        return row;
    }

    /// <summary>Shows all other prizes with their own pictures.</summary>
    private sealed class OtherLayout : CanvasLayout<PrizeCard>
    {
        protected override void Build(Rect root, PrizeCard prize)
        {
            Rect row = AddPrize(root, "Gift", out TextHolder amount, out Image image);
            prize.card = row.With<Card>();
            (prize.card.image, prize.card.txt) = (image.PictureId("currency_sprite"), amount);
        }
    }
}
