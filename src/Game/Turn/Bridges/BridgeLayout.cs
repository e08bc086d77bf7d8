namespace Kestrane.Ombrix;

/// <summary>Planks between two ropes. It grows along x.</summary>
internal sealed class BridgeLayout : WorldLayout<RoadObjectScript>
{
    private const int PIECES = 24;
    private const int COINS = 7;
    private const float PIECE = 0.25f;
    private const float FIRST_PIECE = -0.075f;
    private const float SECONDS = 1.6f;

    private static readonly Color wood = new(240, 172, 96), darkWood = new(214, 134, 66), rope = new(250, 228, 178);
    private static readonly Mesh[] planks = [Plank(wood), Plank(darkWood)];

    protected override void Build(Transform root, RoadObjectScript bridge)
    {
        bridge.maxLength = SECONDS;
        bridge.pieceLength = PIECE;
        bridge.roadAudio = root.Sound("grow");
        bridge.roadAudio.Loops = true;
        for (int i = 0; i < PIECES; i++)
        {
            Wood piece = root.Add<Wood>("Piece").Standing(FIRST_PIECE + i * PIECE, 0f, 0f).Hidden();
            piece.Mesh(planks[i % planks.Length]);
            piece.body = piece.With<Body>();
            piece.body.IsKinematic = true;
            bridge.pieces.Add(piece);
        }
    }

    private static Mesh Plank(Color color) => new Mesh()
        .Add(new Mesh().Box(new Vector3(0.22f, 0.07f, 0.66f), 0f, color), new(0f, 0.04f, 0f))
        .Add(new Mesh().Box(new Vector3(0.26f, 0.05f, 0.05f), 0f, rope), new(0f, 0.09f, 0.29f))
        .Add(new Mesh().Box(new Vector3(0.26f, 0.05f, 0.05f), 0f, rope), new(0f, 0.09f, -0.29f));
}
