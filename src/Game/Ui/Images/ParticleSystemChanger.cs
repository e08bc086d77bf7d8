namespace Kestrane.Ombrix;

public sealed class ParticleSystemChanger : Component, ISpriteChanger
{
    private Particles particleSystem => SceneObject.Get<Particles>()!;

    public Picture? Sprite => particleSystem.Picture;

    public void ChangeSprite(Picture? sprite) => particleSystem.Picture = sprite;
}
