namespace Kestrane.Ombrix;

/// <summary>A word about the treasures, with a picture of what it is about.</summary>
public sealed class TreasurePopup : PopUp
{
    [SceneData] internal Image picture = null!;
    [SceneData] internal Label words = null!;

    public void Render(string pictureName, string text) => (picture.Picture, words.Text) = (Host.Assets.GetPicture(pictureName), text);
}
