namespace Kestrane.Ombrix;

/// <summary>Puts a picture on what its object shows: on a canvas, in the world, or on particles.</summary>
public interface ISpriteChanger
{
    /// <summary>Null for nothing.</summary>
    Picture? Sprite { get; }

    void ChangeSprite(Picture? sprite);
}
