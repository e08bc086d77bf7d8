namespace Kestrane.Ombrix;

/// <summary>A word about the treasures, with a picture of what it is about.</summary>
public sealed class TreasurePopup : PopUp
{
    [SceneData] internal Image picture = null!;
    [SceneData] internal Label words = null!;

    internal void Render(TreasureLook look, string text)
    {
        this.Dye(look.Dye);
        (picture.Picture, words.Text) = (Host.Assets.GetPicture(look.Tool), text);
    }
}
