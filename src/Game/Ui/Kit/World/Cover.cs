namespace Kestrane.Ombrix;

/// <summary>A picture of the server's choice that lies on a thing in the world. Until there is one, the thing is seen as it is.</summary>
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
