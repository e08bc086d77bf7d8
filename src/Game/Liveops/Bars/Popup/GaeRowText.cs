/*
 * Fills one line of the rewards table; the returned task lets the card wait for the line's
 * pictures before it measures and scales its rows.
 */
using System.Globalization;

namespace Kestrane.Ombrix;

/// <summary>A source of points, and what it is worth.</summary>
public sealed class GaeRowText : Component, IReleaseImages, IShowsPictures
{
    [SceneData] internal Label rewardedFrom = null!, amount = null!;

    public Task Render(IReadOnlyDictionary<string, object?> dictionary, IReadOnlyList<Dictionary<string, object?>> gaeDynamicImages)
    {
        // Both keys must exist, or the lookup throws. A null title becomes empty text, and a null
        // prize counts as 0.
        rewardedFrom.Text = Convert.ToString(dictionary["title"], CultureInfo.InvariantCulture) ?? "";
        amount.Text = Conversion.FormatNumber(Convert.ToDouble(dictionary["prize"], CultureInfo.InvariantCulture));
        return this.ShowPictures(gaeDynamicImages);
    }

    public void ReleaseImages() => this.ReleasePictures();
}
