namespace Kestrane.Ombrix;

internal static class PriceButtons
{
    /// <summary>The width from which both prices fit side by side.</summary>
    private const float WIDTH_FOR_BOTH = 380f;

    private static readonly Color strike = new(226, 52, 42, 190);

    /// <param name="currency">Its code.</param>
    public static PriceButton PriceButton(this Component parent, string currency, long price, long before = 0, float width = 276f)
    {
        Button button = parent.SmallButton("", Look.Green, width);
        PriceButton shown = button.With<PriceButton>();
        shown.button = button;

        Rect row = button.Row(gap: 12f).Fill(new(26f, 8f, 26f, 12f));
        shown.currency = row.Image(currency);
        shown.isStacked = width < WIDTH_FOR_BOTH;
        Rect prices = shown.isStacked ? row.Column(gap: -14f) : row.Row(gap: 16f);
        shown.oldPrice = prices.Text("", Look.Green.Text);
        shown.price = prices.Text("", Look.Green.Text);

        // The price may also be a text.
        shown.price.IsOneLine = true;

        shown.oldPrice.StrikeOut();
        shown.Render(currency, price, before);
        return shown;
    }

    /// <summary>Strikes a number through, whatever its size. The number stays readable behind the line.</summary>
    public static void StrikeOut(this Label number)
    {
        Image line = number.Image("white").Fill(new(-6f, -1.8f, -6f, -1.8f));
        (line.Rect.AnchorMin, line.Rect.AnchorMax) = (new Vector2(0f, 0.5f), new Vector2(1f, 0.5f));
        (line.Color, line.IgnoresPresses) = (strike, true);
        line.Transform.LocalAngles = new Vector3(0f, 0f, 8f);
    }
}
