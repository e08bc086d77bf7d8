namespace Kestrane.Ombrix;

/// <summary>The world of a steal: the sleeping opponent, and the player's character with a sack.</summary>
internal sealed class StealStage : Component
{
    private const float SMALLEST_SACK = 0.5f, GROWTH = 0.75f;
    private const float FRIGHT_SECONDS = 0.45f, RUN_SECONDS = 1.3f, WAY_OUT = 4f;
    private const float LOOK_SECONDS = 0.9f;

    /// <summary>The thief's look: a turn to the sleeper, a pause, and a turn back.</summary>
    private static readonly Curve glance = new((0f, 0f), (0.25f, 1f), (0.7f, 1f), (1f, 0f));

    private static readonly Vector3 toPlayer = new(-24f, 168f, 0f);

    [SceneData] internal StageView view = null!;
    [SceneData] internal Transform hammock = null!, thief = null!;
    [SceneData] internal MeshView sack = null!;

    private Opponent sleeper = null!;
    private Character host = null!, guest = null!;
    private Transform? sleepingFace;
    private Tween? look;

    /// <param name="ownerModel">The asset of the opponent's character.</param>
    public async Task Show(string ownerModel, string thiefModel)
    {
        host = hammock.Add((await Host.Assets.Load<ILayout<Character>>(ownerModel))!);
        sleeper = host.With<Opponent>();
        guest = thief.Add((await Host.Assets.Load<ILayout<Character>>(thiefModel))!);
        guest.Transform.LocalAngles = toPlayer;
        guest.OnHitGood.Raise();
    }

    /// <param name="share">The share of the possible coins that are in the sack.</param>
    public void Fill(float share)
    {
        float size = sack.Transform.LocalScale.X, full = SMALLEST_SACK + GROWTH * MathF.Sqrt(share);
        sack.Animate(0.3f, t => sack.SetScale(float.Lerp(size, full, t)), Curve.OutBack);
    }

    public void WatchOver(Transform face) => sleepingFace = face;

    /// <summary>Reacts to a noise: the sleeper turns over, and the thief looks at them.</summary>
    public void Disturb()
    {
        sleeper.TurnOver();
        if (sleepingFace == null || look is { IsRunning: true })
            return;

        Vector3 way = sleepingFace.Position - guest.Transform.Position;
        Vector3 toSleeper = new(0f, float.RadiansToDegrees(MathF.Atan2(way.X, way.Z)), 0f);
        look = guest.Animate(LOOK_SECONDS, t => guest.Transform.LocalAngles = Vector3.Lerp(toPlayer, toSleeper, t), glance);
    }

    public void Cheer() => guest.OnHitPerfect.Raise();

    /// <summary>Ends a steal without an alarm: the sleeper turns over, and the thief is happy.</summary>
    public void SneakOff()
    {
        sleeper.TurnOver();
        guest.OnHitPerfect.Raise();
    }

    /// <summary>Both animals are startled, and the thief runs away with the sack.</summary>
    public async Task Alarm()
    {
        sleeper.WakeUp().Forget("Showing the neighbour wake up");
        guest.OnAlmostFinishMovingFail.Raise();
        await guest.FlyTo(thief, height: 0.7f, FRIGHT_SECONDS);
        if (!this.Exists())
            return;

        host.Says("Hey!");

        look?.Stop();
        guest.OnStartMoving.Raise();
        guest.Transform.LocalAngles = new Vector3(0f, 250f, 0f);
        Vector3 start = thief.LocalPosition;
        await thief.Animate(RUN_SECONDS, t =>
        {
            thief.LocalPosition = start - new Vector3(WAY_OUT * t, 0f, 0f);
            sack.Transform.LocalPosition = sack.Transform.LocalPosition with { Y = 0.18f * MathF.Abs(MathF.Sin(t * 14f)) };
        }, Curve.InQuad);
    }
}
