using System.Globalization;

namespace Kestrane.Ombrix;

/// <summary>How much of something is sold; its picture stands beside.</summary>
public sealed class GoodsAmount : PrizePanelItem
{
    private const int MAX_DIGITS = 3;

    [SceneData] internal Label text = null!;

    public override Task Render(object? value)
    {
        object? amount = value is IReadOnlyDictionary<string, object?> data ? data.GetValueOrDefault("text") : value;
        text.Text = PrizeCard.GetTime(value)
            ?? Conversion.FormatNumber(Convert.ToDouble(amount ?? 1, CultureInfo.InvariantCulture), NumberFormat.Billion, MAX_DIGITS);
        return Task.CompletedTask;
    }
}
