namespace Kestrane.Ombrix;

/// <summary>The picture of a currency: the one that its event has chosen, or else the game's own.</summary>
public sealed class CurrencySign : Component, IShowsPictures
{
    private string shownCode = "";

    /// <param name="images">The pictures of the currency's event; null or empty if it has none.</param>
    public void Show(string code, IReadOnlyList<Dictionary<string, object?>>? images)
    {
        Image image = SceneObject.Get<Image>()!;
        if (shownCode == "")
            image.PictureId("currency_sprite");
        if (shownCode != code)
        {
            this.ShowPictures([]).Forget("Restoring a currency's picture");
            image.Picture = Host.Assets.GetPicture(shownCode = code);
        }

        this.ShowPictures(images ?? []).Forget($"Showing the picture of {code}");
    }
}

internal static class CurrencySigns
{
    public static void ShowCurrency(this Image image, string code, IReadOnlyList<Dictionary<string, object?>>? images) =>
        image.WithOne<CurrencySign>().Show(code, images);
}
