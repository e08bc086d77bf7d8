namespace Kestrane.Ombrix;

internal static class GoldenGround
{
    private const string GOLDEN = "DiceGolden", REGULAR = "Dice";

    /// <summary>Paints a popup's ribbon golden for the golden board, and red for the first one.</summary>
    /// <param name="page">The background that is painted with it.</param>
    public static void ShowGround(this PopUp popup, bool isGolden, Image? page = null)
    {
        string dye = isGolden ? GOLDEN : REGULAR;
        popup.Dye(dye);
        page?.Picture = popup.Host.Assets.GetPicture("page" + dye);
    }
}
