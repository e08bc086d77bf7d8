using System.Globalization;

namespace Kestrane.Ombrix;

/// <summary>How much of something is sold. Its picture stands beside all that is sold together.</summary>
public sealed class GoodsAmount : PrizePanelItem, IShowsPictures
{
    private const int MAX_DIGITS = 3;

    [SceneData] internal Label text = null!;

    /// <summary>Tells it from others. Alone, it needs none.</summary>
    [SceneData] internal Image? picture;

    public override async Task Render(object? value)
    {
        object? amount = value is IReadOnlyDictionary<string, object?> data ? data.GetValueOrDefault("text") : value;
        text.Text = PrizeCard.GetTime(value)
            ?? Conversion.FormatNumber(Convert.ToDouble(amount ?? 1, CultureInfo.InvariantCulture), NumberFormat.Billion, MAX_DIGITS);
        await this.ShowPictures((value as IReadOnlyDictionary<string, object?>)?.GetValueOrDefault("dynamicImages") as IReadOnlyList<Dictionary<string, object?>>);
    }
}
