namespace Kestrane.Ombrix;

/// <summary>A bridge of planks between two ropes, which grows along x.</summary>
internal sealed class BridgeLayout : WorldLayout<RoadObjectScript>
{
    private const int PIECES = 33;
    private const int COINS = 7;
    private const int SPLINTERS = 6;
    private const float FIRST_COIN = 0.3f;
    private const float COIN_GAP = 0.5f;

    /// <summary>The ways between pillars are so many pieces and a half, so that the tip of one piece is at the next pillar's middle.</summary>
    private const float PIECE = 1f / 6f;

    /// <summary>
    /// With the press, a bridge is already this long. The rest takes the same time for all lengths, so the longer this part is, the more the
    /// right moment depends on the way: whoever doesn't look misses it.
    /// </summary>
    private const float FIRST_LENGTH = 1.2f;
    private const float SECONDS = 1.75f;

    /// <summary>Pieces lie this far behind their planks, so that the bridge's tip, measured from the piece, is where the plank ends.</summary>
    private const float TO_TIP = RoadObjectScript.TIP - PIECE / 2f;

    private static readonly Color wood = new(240, 172, 96), darkWood = new(214, 134, 66), rope = new(250, 228, 178);
    private static readonly Mesh[] planks = [Plank(wood), Plank(darkWood)];

    protected override void Build(Transform root, RoadObjectScript bridge)
    {
        (bridge.startingLength, bridge.maxLength) = (FIRST_LENGTH, FIRST_LENGTH + SECONDS);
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
            Wood piece = motion.span.Add<Wood>("Piece").Standing(i * PIECE - TO_TIP, 0f, 0f);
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
        .Add(new Mesh().Box(new Vector3(PIECE - 0.025f, 0.07f, 0.70f), 0f, color), new(TO_TIP, 0.04f, 0f))
        .Add(new Mesh().Box(new Vector3(PIECE + 0.005f, 0.055f, 0.055f), 0f, rope), new(TO_TIP, 0.095f, 0.30f))
        .Add(new Mesh().Box(new Vector3(PIECE + 0.005f, 0.055f, 0.055f), 0f, rope), new(TO_TIP, 0.095f, -0.30f));
}
