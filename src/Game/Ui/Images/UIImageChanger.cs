namespace Kestrane.Ombrix;

public sealed class UIImageChanger : Component, ISpriteChanger
{
    private Image image => SceneObject.Get<Image>()!;

    public Picture? Sprite => image.Picture;

    public void ChangeSprite(Picture? sprite) => image.Picture = sprite;
}
