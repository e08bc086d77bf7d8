namespace Kestrane.Ombrix;

internal static class GoldenGround
{
    private const string GOLDEN = "DiceGolden", REGULAR = "Dice", PAGE = "page";

    /// <summary>Paints ribbon and background of a popup golden for the golden board, and red for the first one.</summary>
    public static void ShowGround(this PopUp popup, bool isGolden)
    {
        string dye = isGolden ? GOLDEN : REGULAR;
        popup.Dye(dye);
        IReadOnlyList<Image> pictures = popup.SceneObject.GetAllBelow<Image>();
        foreach (Image page in pictures.Where(image => image.SceneObject.Name.StartsWith(PAGE, StringComparison.Ordinal)))
            page.Picture = popup.Host.Assets.GetPicture(PAGE + dye);
    }
}
