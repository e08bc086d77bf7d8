namespace Kestrane.Ombrix;

/// <summary>Sets the picture of an object in the world. Other objects with the same material keep theirs.</summary>
public sealed class SpriteRendererChanger : Component, ISpriteChanger
{
    private Material? ownMaterial;

    private MeshView spriteRenderer => SceneObject.Get<MeshView>()!;

    public Picture? Sprite => spriteRenderer.Material.Texture;

    public void ChangeSprite(Picture? sprite)
    {
        if (ownMaterial == null || spriteRenderer.Material != ownMaterial)
            spriteRenderer.Material = ownMaterial = spriteRenderer.Material.Copy();
        ownMaterial.Texture = sprite;
    }
}
