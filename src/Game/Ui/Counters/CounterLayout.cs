namespace Kestrane.Ombrix;

/// <summary>A number beside its picture, on the dark plate that all balances have. The picture beats while the number counts.</summary>
/// <param name="pictureId">Lets the server choose the picture.</param>
internal sealed class CounterLayout(string picture, float width = 240f, float textSize = 46f, string? pictureId = null) : CanvasLayout<Counter>
{
    private const float HEIGHT = 92f;
    private const float PICTURE_SIZE = 100f;

    protected override void Build(Rect root, Counter counter)
    {
        root.Sized(width, HEIGHT).Background("chip");
        counter.text = root.Text("0", Look.Number with { Size = textSize }).Fill(new(PICTURE_SIZE - 14f, 4f, 18f, 8f));

        Image icon = root.Image(picture).Sized(PICTURE_SIZE, PICTURE_SIZE).At(Spot.Left, x: -16f);
        if (pictureId != null)
            icon.PictureId(pictureId);
        counter.picture = icon.Transform;
        SoundSource sound = icon.Sound("count");
        counter.OnBeat.Add(icon.Beat);
        counter.OnBeat.Add(sound.Play);
        counter.OnDecreaseBeat.Add(icon.Beat);
    }
}
