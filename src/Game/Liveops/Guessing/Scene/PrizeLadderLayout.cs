namespace Kestrane.Ombrix;

internal sealed class PrizeLadderLayout(IReadOnlyList<IReadOnlyDictionary<string, object?>> prizes) : CanvasLayout<PrizeSteps>
{
    private const float PLATE = 134f, STEP = 124f;
    private const float BEAM = 20f;

    private static readonly Color wood = new(240, 180, 108), woodEdge = new(148, 84, 44);

    protected override void Build(Rect root, PrizeSteps ladder)
    {
        float height = STEP * prizes.Count + 2f * BEAM;
        root.Sized(PLATE, height);
        for (int i = 0; i <= prizes.Count; i++)
            AddBeam(root, PLATE - BEAM, BEAM).At(Spot.Bottom, y: i * STEP + 4f);
        foreach (float x in (float[])[-55f, 55f])
            AddBeam(root, BEAM, height).At(Spot.Bottom, x);
        for (int i = 0; i < prizes.Count; i++)
            ladder.AddStep(prizes[i], PLATE).At(Spot.Bottom, y: (i + 0.5f) * STEP + 12f - PLATE / 2f);
    }

    private static Image AddBeam(Rect root, float width, float height)
    {
        Image beam = root.Image("white").Sized(width, height);
        beam.Color = woodEdge;
        beam.Image("white").Fill(new(3f, 3f, 5f, 5f)).Color = wood;
        return beam;
    }
}
