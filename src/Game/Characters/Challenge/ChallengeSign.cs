namespace Kestrane.Ombrix;

/// <summary>Says on the characters' tab that somebody can be won over, in the pictures of that event.</summary>
internal sealed class ChallengeSign : Component, IShowsPictures
{
    public Task Render(IReadOnlyList<Dictionary<string, object?>>? images)
    {
        this.PopIn();
        return this.ShowPictures(images);
    }
}

internal sealed class ChallengeSignLayout : CanvasLayout<ChallengeSign>
{
    private const float SIZE = 58f;

    protected override void Build(Rect root, ChallengeSign sign)
    {
        root.Sized(SIZE, SIZE).PopsIn().Hidden();
        root.Image("dot").Fill();
        Image picture = root.Image("paw").Sized(SIZE * 0.72f, SIZE * 0.72f).At(Spot.Middle).PictureId("tab_sign");
        picture.KeepsAspect = true;
    }
}
