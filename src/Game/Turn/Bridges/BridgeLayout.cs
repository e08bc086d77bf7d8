namespace Kestrane.Ombrix;

/// <summary>A bridge of planks between two ropes, which grows along x.</summary>
internal sealed class BridgeLayout : WorldLayout<RoadObjectScript>
{
    private const int PIECES = 24;
    private const int COINS = 7;
    private const int SPLINTERS = 6;
    private const float FIRST_COIN = 0.3f;
    private const float COIN_GAP = 0.5f;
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
        bridge.OnBridgeStop.Add(root.Sound("tip").Play);
        bridge.OnBridgeDroped.Add(root.Sound("land").Play);

        BridgeMotion motion = root.With<BridgeMotion>();
        motion.bridge = bridge;
        motion.span = root.Add<Transform>("Span");
        for (int i = 0; i < PIECES; i++)
        {
            Wood piece = motion.span.Add<Wood>("Piece").Standing(FIRST_PIECE + i * PIECE, 0f, 0f);
            piece.Hide();
            piece.With<MeshView>().Mesh = planks[i % planks.Length];
            piece.body = piece.With<Body>();
            piece.body.IsKinematic = true;
            bridge.pieces.Add(piece);
        }

        AddCoins(root, bridge);
        bridge.OnStartFalling.Add(() => Splinter(root, bridge));
    }

    private static void Splinter(Transform root, RoadObjectScript bridge)
    {
        if (bridge.IsOverShoot)
            return;

        float length = Vector3.Distance(root.Position, bridge.GetRoadEdgePosition());
        for (int i = 0; i < SPLINTERS; i++)
        {
            // The splinters aren't part of the bridge, because it may be hidden before they have fallen.
            Vector3 place = root.ToWorld(new Vector3(length * (i + 0.5f) / SPLINTERS, 0f, 0.6f * (i % 3 - 1f)));
            root.Parent!.Add(new SplinterLayout()).Transform.Position = place;
        }
    }

    private static void AddCoins(Transform root, RoadObjectScript bridge)
    {
        SoundSource chime = root.Sound("coin");
        bridge.OnStartCollectingCoins.Add(() => chime.Note = SoundSource.FirstNoteOf(bridge.coins.Count(each => each.coin.SceneObject.IsActive)));
        bridge.OnCoinCollected.Add(() =>
        {
            chime.Play();
            chime.Note++;
        });
        for (int i = 0; i < COINS; i++)
            bridge.coins.Add(root.Add(new CoinLayout()).Standing(FIRST_COIN + i * COIN_GAP, 0f, 0f));
    }

    private static Mesh Plank(Color color) => new Mesh()
        .Add(new Mesh().Box(new Vector3(0.22f, 0.07f, 0.70f), 0f, color), new(0f, 0.04f, 0f))
        .Add(new Mesh().Box(new Vector3(0.255f, 0.055f, 0.055f), 0f, rope), new(0f, 0.095f, 0.30f))
        .Add(new Mesh().Box(new Vector3(0.255f, 0.055f, 0.055f), 0f, rope), new(0f, 0.095f, -0.30f));
}
