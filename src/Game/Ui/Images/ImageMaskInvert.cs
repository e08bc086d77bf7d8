namespace Kestrane.Ombrix;

/// <summary>Shows the picture beside it only where the mask above them leaves nothing.</summary>
public sealed class ImageMaskInvert : Component
{
    public override void Created()
    {
        base.Created();
        SceneObject.Get<Image>()!.IsOutsideMask = true;
    }
}
