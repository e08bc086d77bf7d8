namespace Kestrane.Ombrix;

/// <summary>Sets the picture of an object on a canvas, in the world, or of particles.</summary>
public interface ISpriteChanger
{
    /// <summary>Null when there is no picture.</summary>
    Picture? Sprite { get; }

    void ChangeSprite(Picture? sprite);
}
