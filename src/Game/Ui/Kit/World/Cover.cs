namespace Kestrane.Ombrix;

/// <summary>A place on an object in the world for a picture that the server chooses. Without a picture, nothing is drawn.</summary>
internal sealed class Cover : Component, ISpriteChanger
{
    [SceneData] internal MeshView sheet = null!;

    public Picture? Sprite => sheet.Material.Texture;

    public void ChangeSprite(Picture? sprite)
    {
        sheet.Material.Texture = sprite;
        sheet.SceneObject.SetActive(sprite != null);
    }
}
