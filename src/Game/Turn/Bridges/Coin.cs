namespace Kestrane.Ombrix;

/// <summary>A coin on a bridge, which turns into a text with its worth.</summary>
public sealed class Coin : Component
{
    [SceneData] internal Transform coin = null!;
    [SceneData] internal Label coinText = null!;
    [SceneData] internal Color noneColor, regularColor, midColor, superColor;

    public readonly SceneEvent OnActivate = new(), OnCollect = new();

    public void Activate()
    {
        coin.Show();
        OnActivate.Raise();
    }

    public void Collect(long value, BetTypes type)
    {
        coin.Hide();
        coinText.Text = $"+{Conversion.FormatNumber(value, NumberFormat.Billion, 3)}";
        coinText.Style = coinText.Style! with { Color = ColorOf(type) };
        coinText.Show();
        OnCollect.Raise();
    }

    public void Reset()
    {
        coin.Hide();
        coinText.Hide();
    }

    /// <summary>A boosted bet has no colour of its own.</summary>
    private Color ColorOf(BetTypes type) => type switch
    {
        BetTypes.none => noneColor,
        BetTypes.regular => regularColor,
        BetTypes.mid => midColor,
        BetTypes.super => superColor,
        _ => coinText.Style!.Color
    };
}
