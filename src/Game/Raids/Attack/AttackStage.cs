namespace Kestrane.Ombrix;

/// <summary>The world of an attack: a catapult on a raft shoots pumpkins at the building that the player picks.</summary>
internal sealed class AttackStage : Component
{
    private const float PULL_SECONDS = 0.12f, WHIP_SECONDS = 0.14f, REST_SECONDS = 0.6f;
    private const float FLIGHT_SECONDS = 1.9f, ARC = 3f;

    /// <summary>The part of the flight, in seconds, before the camera follows.</summary>
    private const float LEAD_SECONDS = 0.7f;
    private const float FALL_SECONDS = 0.7f;
    private const float SHIELD_SECONDS = 0.3f, RETURN_SECONDS = 1.1f;

    /// <summary>The height at which a shot lands, as a share of the building's height, because it sinks into the roof a little.</summary>
    private const float ROOF = 0.86f;

    /// <summary>Degrees by which the arm is pulled back, and then swings forward.</summary>
    private const float PULL = -9f, WHIP = 112f;

    private static readonly Vector3 before = new(-1.7f, 0f, -1f), beside = new(1.7f, 0f, -1f);

    private static readonly Burst pulp = Bursts.Crumbs with
    {
        Name = "Pulp",
        Count = 34,
        Size = 0.26f,
        Colors = [Paint.Orange, Paint.Yellow, Paint.Orange.Darker(0.2f), Paint.Leaf]
    };

    [SceneData] internal StageView view = null!;
    [SceneData] internal VirtualCamera near = null!;
    [SceneData] internal List<Transform> nearCorners = [];
    [SceneData] internal IslandLoader loader = null!;
    [SceneData] internal Transform raft = null!, arm = null!, mouth = null!;
    [SceneData] internal MeshView shield = null!;
    [SceneData] internal Image sign = null!;
    [SceneData] internal SoundSource creak = null!, whistle = null!, thump = null!, ring = null!;

    /// <summary>Makes a pumpkin and puts it into the catapult's spoon.</summary>
    [SceneData] internal Func<MeshView> load = null!;

    private MeshView? pumpkin;
    private Character? thrower;

    public IslandAttack? Island { get; private set; }

    /// <summary>Shows the opponent's island, with a new pumpkin in the catapult.</summary>
    public async Task Show(int level, IReadOnlyList<IPlayerIslandItem> list)
    {
        Leave();
        IslandAttack island = await loader.LoadIsland<IslandAttack>(
            level, buildings => list.All(item => IslandsInfo.GetNumericId(item.Id) <= buildings));
        island.Render(list, level);
        Island = island;
        if (!pumpkin.Exists())
            pumpkin = load();
    }

    /// <param name="model">The asset of an animal.</param>
    public async Task SetThrower(string model)
    {
        if (thrower.Exists() || await Host.Assets.Load<ILayout<Character>>(model) is not { } layout)
            return;

        thrower = raft.Add(layout).Standing(-0.66f, 0.16f, 0.1f);
        thrower.Transform.LocalAngles = new Vector3(-14f, 150f, 0f);
    }

    public void Say(string text) => mouth.Says(text);

    public void BeQuiet() => mouth.SceneObject.Get<Speech>()?.End();

    /// <summary>Completes when the pumpkin has landed, after a hit or a miss.</summary>
    public async Task Shoot(IslandItemAttack target, bool isHit)
    {
        creak.Play();
        await arm.Animate(PULL_SECONDS, t => arm.LocalAngles = new Vector3(PULL * t, 0f, 0f));
        await arm.Animate(WHIP_SECONDS, t => arm.LocalAngles = new Vector3(float.Lerp(PULL, WHIP, t), 0f, 0f), Curve.InQuad);
        _ = arm.Animate(REST_SECONDS, t => arm.LocalAngles = new Vector3(WHIP * (1f - t), 0f, 0f), Curve.OutBounce);

        // The thrower watches the pumpkin.
        thrower?.OnStartAiming.Raise();
        whistle.Play();
        float height = target.house.Mesh!.Max.Y;
        pumpkin!.Transform.SetParent(Transform);
        Task flight = pumpkin.FlyTo(target.Transform.ToWorld(new Vector3(0f, ROOF * height, 0f)), ARC, FLIGHT_SECONDS, turns: 2f);
        await Clock.GameDelay(LEAD_SECONDS, UntilDestroyed);
        ComeCloser(target.Transform, height);
        await flight;
        UntilDestroyed.ThrowIfCancellationRequested();
        await (isHit ? Break(target) : BounceOff(target));
    }

    /// <summary>Moves the camera back to the whole island, and shows the thrower's joy.</summary>
    public void StepBack()
    {
        near.Hide();
        thrower?.OnHitPerfect.Raise();
    }

    private void Leave()
    {
        near.Hide();
        if (!Island.Exists())
            return;

        loader.Release();
        Island.SceneObject.Destroy();
        Island = null;
    }

    private void ComeCloser(Transform building, float height)
    {
        Vector3[] corners = [before, beside, new(0f, height + 1f, 0f)];
        for (int i = 0; i < corners.Length; i++)
            nearCorners[i].Position = building.ToWorld(corners[i]);
        near.Show();
    }

    /// <summary>Breaks the building. The pumpkin stays on its roof.</summary>
    private async Task Break(IslandItemAttack target)
    {
        whistle.Stop();
        thump.Play();
        Clock.HoldStill().Forget("Holding the picture still for a hit");
        pumpkin!.Burst(pulp);
        target.house.Burst(Bursts.Splinters);
        view.camera.Feel().Shake(0.5f);
        pumpkin!.Transform.SetParent(target.house.Transform);
        pumpkin = null;
        target.Hit(isHit: true);
        await Clock.GameDelay(FALL_SECONDS, UntilDestroyed);
    }

    /// <summary>Shows a shot that a shield has stopped: the pumpkin flies back.</summary>
    private async Task BounceOff(IslandItemAttack target)
    {
        Mesh house = target.house.Mesh!;
        float size = 0.72f * (house.Max - house.Min).Length();
        whistle.Stop();
        ring.Play();
        target.Hit(isHit: false);
        shield.Transform.Position = target.Transform.Position;
        shield.Show();
        _ = shield.Animate(SHIELD_SECONDS, t =>
        {
            shield.SetScale(size * (0.85f + 0.15f * t));
            sign.SetScale(t);
        }, Curve.OutBack);
        void Fade(float t) => shield.Material.Color = new Color(Color.White, 0.62f * (1f - t));
        _ = shield.Animate(SHIELD_SECONDS + RETURN_SECONDS, Fade, Curve.InQuad);
        near.Hide();

        Component goal = thrower?.SceneObject.Get<Figure>()?.hat.Add<Transform>("Top").Standing(0f, 0.22f, 0f) ?? raft;
        await pumpkin!.FlyTo(goal, ARC, RETURN_SECONDS, turns: -2f);
        UntilDestroyed.ThrowIfCancellationRequested();
        pumpkin!.Transform.SetParent(goal.Transform);
        pumpkin!.Burst(pulp);
        pumpkin = null;
        thump.Play();
        shield.Hide();
        thrower?.OnAlmostFinishMovingFail.Raise();
    }
}
