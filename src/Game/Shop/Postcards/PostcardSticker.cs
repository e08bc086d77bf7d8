using System.Globalization;

namespace Kestrane.Ombrix;

/// <summary>The badge of a neighbour's postcard, with the prize that it brings.</summary>
internal sealed class PostcardSticker : Sticker
{
    public const string PRIZE = "postcard_prize", AMOUNT = "postcard_amount", WORDS = "postcard_words";

    [SceneData] internal Image prize = null!;
    [SceneData] internal Label amount = null!;

    /// <param name="data">May contain a text, which is shown instead of the prize while there is no postcard.</param>
    public override void Render(Dictionary<string, object?> data)
    {
        base.Render(data);
        string? words = data.GetValueOrDefault(WORDS) as string;
        prize.SceneObject.SetActive(words == null);
        if (words == null && data.GetValueOrDefault(PRIZE) is string kind)
            prize.Picture = Host.Assets.GetPicture(kind);
        amount.Text = words ?? string.Create(CultureInfo.InvariantCulture, $"+{data.GetValueOrDefault(AMOUNT)}");
    }
}
