namespace Kestrane.Ombrix;

public sealed class PriceButton : Component
{
    private const int MAX_DIGITS = 4;

    /// <summary>Font sizes for a button of <see cref="UsualSize"/>. Larger buttons scale them up.</summary>
    private const float SIZE = 50f, SIZE_BELOW_OLD = 44f, OLD_SIZE = 38f, CURRENCY_SIZE = 66f;

    /// <summary>How much larger a price may be when it is the only line.</summary>
    private const float MOST_FOR_ONE_LINE = 1.25f;

    public static readonly Vector2 UsualSize = new(276f, 112f);

    [SceneData] internal Button button = null!;

    /// <summary>Puts the old price above the new one, where there is no room beside it.</summary>
    [SceneData] internal bool isStacked;
    [SceneData] internal Image currency = null!;
    [SceneData] internal Label price = null!, oldPrice = null!;

    private (Vector2 Size, bool IsInteractable) fitted;
    private string shownKind = "";

    /// <summary>Events have chosen pictures for the currency before.</summary>
    private bool hasSign;

    /// <param name="kind">The currency's code.</param>
    /// <param name="before">The old price; 0 if there was none.</param>
    /// <param name="images">The pictures of the currency's event, if it has some.</param>
    public void Render(string kind, long amount, long before = 0, IReadOnlyList<Dictionary<string, object?>>? images = null) =>
        Render(kind, Format(amount), before > amount ? before : 0, images);

    /// <summary>Shows a text, such as "Free", beside an old price in game currency.</summary>
    public void Render(string kind, string amount, long before, IReadOnlyList<Dictionary<string, object?>>? images = null)
    {
        Render(amount, before > 0 ? Format(before) : "");
        if (images is { Count: > 0 } || hasSign)
        {
            (hasSign, shownKind) = (true, kind);
            currency.ShowCurrency(kind, images);
        }

        // For the same currency, a picture that the view has chosen stays.
        else if (kind != shownKind)
            currency.Picture = Host.Assets.GetPicture(shownKind = kind);
        currency.Show();
        Fit();
    }

    /// <summary>Shows a price in real money, as the platform's store formats it, or another text.</summary>
    public void Render(string amount, string before = "")
    {
        currency.Hide();
        (price.Text, oldPrice.Text) = (amount, before);
        oldPrice.SceneObject.SetActive(before.Length > 0);
        Fit();
    }

    public override void LateUpdate(float deltaTime)
    {
        if (fitted != (button.Rect.Size, button.IsInteractable))
            Fit();
    }

    private void Fit()
    {
        Vector2 size = button.Rect.Size;
        fitted = (size, button.IsInteractable);
        bool hasTwoLines = isStacked && oldPrice.SceneObject.IsActive;
        float scale = MathF.Min(MathF.Max(1f, size.X / UsualSize.X), size.Y / UsualSize.Y * (hasTwoLines ? 1f : MOST_FOR_ONE_LINE));

        TextStyle style = button.IsInteractable ? Look.Green.Text : Look.Green.DisabledText;
        price.Style = style with { Size = scale * (hasTwoLines ? SIZE_BELOW_OLD : SIZE) };
        oldPrice.Style = style with { Size = scale * OLD_SIZE, OutlineWidth = 3f };
        currency.Sized(scale * CURRENCY_SIZE, scale * CURRENCY_SIZE);
    }

    private static string Format(long amount) => Conversion.FormatNumber(amount, NumberFormat.Billion, MAX_DIGITS);
}
