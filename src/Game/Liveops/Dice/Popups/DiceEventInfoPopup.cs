namespace Kestrane.Ombrix;

/// <summary>Explains the board, by day or in the golden evening.</summary>
public sealed class DiceEventInfoPopup : PopUp
{
    [SceneData] internal Component bgRegular = null!, bgGolden = null!;

    public void Render(bool isGolden)
    {
        this.ShowGround(isGolden);
        bgRegular.SceneObject.SetActive(!isGolden);
        bgGolden.SceneObject.SetActive(isGolden);
    }
}
