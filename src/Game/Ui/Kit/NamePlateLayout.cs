namespace Kestrane.Ombrix;

/// <summary>A player's face and name at the top of a stage, with a line about them.</summary>
internal sealed class NamePlateLayout : CanvasLayout<NamePlate>
{
    /// <summary>Leaves room for the close button.</summary>
    private const float LONGEST_NAME = 560f;

    protected override void Build(Rect root, NamePlate plate)
    {
        Rect row = root.Row(gap: 20f, padding: new(12f, 8f, 56f, 14f)).Background("chip");
        plate.face = row.Face();
        Rect words = row.Column(align: Spot.Left);
        plate.name = words.Text("", Look.Number with { Size = 56f, Align = Spot.Left });
        plate.line = words.Text("", Look.Caption with { Color = Look.Gold, Size = 36f });
        plate.longestName = LONGEST_NAME;
    }
}
