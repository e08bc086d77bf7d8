namespace Kestrane.Ombrix;

/// <summary>A word about the treasures, with a picture of what it is about.</summary>
public sealed class TreasurePopup : PopUp
{
    [SceneData] internal Image picture = null!, ribbon = null!;
    [SceneData] internal Label words = null!;

    internal void Render(TreasureLook look, string text)
    {
        ribbon.Picture = Host.Assets.GetPicture($"ribbon{look.Dye}");
        picture.Picture = Host.Assets.GetPicture(look.Tool);
        words.Text = text;
    }
}
