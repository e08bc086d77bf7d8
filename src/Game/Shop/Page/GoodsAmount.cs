using System.Globalization;

namespace Kestrane.Ombrix;

public sealed class GoodsAmount : PrizePanelItem, IShowsPictures
{
    private const int MAX_DIGITS = 3;

    [SceneData] internal Label text = null!;

    /// <summary>Identifies the item among several. Hidden for a single one.</summary>
    [SceneData] internal Image? picture;

    public override async Task Render(object? value)
    {
        await base.Render(value);
        object? amount = value is IReadOnlyDictionary<string, object?> data ? data.GetValueOrDefault("text") : value;
        text.Text = PrizeCard.GetTime(value)
            ?? Conversion.FormatNumber(Convert.ToDouble(amount ?? 1, CultureInfo.InvariantCulture), NumberFormat.Billion, MAX_DIGITS);
        await this.ShowPictures(PicturePlaces.ImagesOf(value));
    }
}
