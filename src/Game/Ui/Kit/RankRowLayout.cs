namespace Kestrane.Ombrix;

/// <param name="scoreKind">The picture of the score's currency.</param>
internal sealed class RankRowLayout(string scoreKind = "star") : CanvasLayout<RankRow>
{
    private const float WIDTH = 860f, HEIGHT = 132f;
    private const float MEDAL_SIZE = 88f, FACE_SIZE = 104f, KIND_SIZE = 64f;

    protected override void Build(Rect root, RankRow row)
    {
        root.Sized(WIDTH, HEIGHT);
        Rect line = root.Row(gap: 18f, padding: new(22f, 6f, 30f, 14f)).Fill().Background("row");
        row.plate = line.SceneObject.Get<Image>()!;

        Rect place = line.Area().Sized(MEDAL_SIZE, MEDAL_SIZE);
        row.medal = place.Image("medalGold").Sized(MEDAL_SIZE, MEDAL_SIZE).At(Spot.Middle);
        row.rank = place.Text("", Look.Strong with { Size = 48f }).At(Spot.Middle);

        NamePlate player = row.player = line.With<NamePlate>();
        player.face = line.Face(FACE_SIZE);
        Rect words = line.Area().Grow();
        player.name = words.Text("", Look.Strong with { Align = Spot.Left }).At(Spot.Left);
        player.line = words.Text("", Look.Small).At(Spot.BottomLeft);

        line.Image(scoreKind).Sized(KIND_SIZE, KIND_SIZE);
        row.score = line.Text("", Look.Number);
    }
}
