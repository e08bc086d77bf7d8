namespace Kestrane.Ombrix;

/// <summary>Announces on the characters' tab that an animal can be won, with the event's pictures.</summary>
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
