namespace Kestrane.Ombrix;

/// <summary>Makes a bridge seem heavy: its pieces pop out, it sways while it is upright, and it bounces and rattles when it lands.</summary>
internal sealed class BridgeMotion : Component
{
    private const float POP_SECONDS = 0.16f;

    /// <summary>The pieces with which a bridge begins shoot up one after the other.</summary>
    private const float SECONDS_PER_PIECE = 0.012f;
    private const float SWAY = 0.5f;
    private const float RATTLE_SECONDS = 0.9f;

    /// <summary>The pitch rises with the bridge's length, so that the player can hear it: the first pitch, and the increase per metre.</summary>
    private const float LOWEST_PITCH = 0.75f, PITCH_PER_METRE = 0.2f;

    private static readonly Curve pop = new((0f, 0.2f), (0.6f, 1.18f), (1f, 1f));

    [SceneData] internal RoadObjectScript bridge = null!;

    /// <summary>Holds all pieces. It is moved instead of the bridge, whose own position is used for measuring.</summary>
    [SceneData] internal Transform span = null!;

    private double[] born = [];
    private double landed = double.NegativeInfinity;
    private bool isLying;

    public override void Created()
    {
        base.Created();
        born = new double[bridge.pieces.Count];
        bridge.OnAimBuildStart.Add(Begin);
        bridge.OnPieceBuilt.Add(LetAppear);
        bridge.OnBridgeDroped.Add(Land);
        bridge.OnStartFalling.Add(() => isLying = false);
    }

    public override void Update(float deltaTime)
    {
        double now = Clock.GameTime;
        float length = bridge.Length;
        if (length > 0f)
        {
            bridge.roadAudio.Pitch = LOWEST_PITCH + PITCH_PER_METRE * length;
            span.LocalAngles = new Vector3(0f, 0f, SWAY * length * (float)Math.Sin(now * 7));
            for (int i = 0; i < born.Length && bridge.pieces[i].SceneObject.IsActive; i++)
                if (now - born[i] < POP_SECONDS * 2f)
                    bridge.pieces[i].Transform.LocalScale = new Vector3(now < born[i] ? 0f : pop.At((float)(now - born[i]) / POP_SECONDS));
        }
        else if (isLying)
        {
            Rattle((float)(now - landed));
        }
    }

    private void Begin()
    {
        isLying = false;
        bridge.roadAudio.Pitch = LOWEST_PITCH;
        foreach (Wood piece in bridge.pieces)
            piece.Transform.LocalScale = Vector3.One;
    }

    private void LetAppear(Wood piece)
    {
        int index = bridge.pieces.IndexOf(piece);
        born[index] = index == 0 ? Clock.GameTime : Math.Max(Clock.GameTime, born[index - 1] + SECONDS_PER_PIECE);
    }

    private void Land()
    {
        isLying = true;
        landed = Clock.GameTime;
        foreach (Wood piece in bridge.pieces)
            piece.Transform.LocalScale = Vector3.One;
    }

    private void Rattle(float since)
    {
        float strength = MathF.Max(0f, 1f - since / RATTLE_SECONDS);
        strength *= strength;
        span.LocalAngles = new Vector3(0f, 0f, 5f * strength * MathF.Abs(MathF.Sin(since * 13f)));
        for (int i = 0; i < bridge.pieces.Count && bridge.pieces[i].SceneObject.IsActive; i++)
        {
            Transform piece = bridge.pieces[i].Transform;
            piece.LocalPosition = piece.LocalPosition with { Y = 0.10f * strength * MathF.Abs(MathF.Sin(since * 17f - i * 0.55f)) };
        }

        isLying = strength > 0f;
    }
}
