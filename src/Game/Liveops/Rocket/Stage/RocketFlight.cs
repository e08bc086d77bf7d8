using Kestrane.Tolvik;

namespace Kestrane.Ombrix;

/// <summary>
/// The flight as the player sees it: the rocket climbs until it bursts. The pilot always lands unharmed, and in a funny way, so that a loss
/// is easier to take.
/// </summary>
internal sealed class RocketFlight : Component
{
    public const float PITCH_ON_PAD = 9f;

    /// <summary>The height at which the light of space is complete, in metres above the pad as they are drawn.</summary>
    public const float SPACE = 62f;

    private const string OWN_GROUND = "Rockets/Meadow", OWN_ROCKET = "Rockets/Barrel";
    private const float PITCH_IN_FLIGHT = -6f;
    private const float IGNITION_SECONDS = 0.9f;
    private const float TOP_SPEED = 8f, SECONDS_TO_TOP_SPEED = 2.2f;

    /// <summary>The heights at which dusk begins, at which it is complete, and at which the change to space begins.</summary>
    private const float DUSK_FROM = 18f, DUSK = 32f, SPACE_FROM = 42f;

    private const float OPENING_SECONDS = 0.35f;

    /// <summary>Without its pilot, the rocket accelerates until it is out of sight.</summary>
    private const float ESCAPE_SPEED = 24f, SECONDS_TO_ESCAPE_SPEED = 0.8f, OUT_OF_SIGHT = 10f;
    private const float STUTTER_SECONDS = 0.75f, FALL_SECONDS = 1.1f;
    private const float CLOSER_SECONDS = 1.2f, RETURN_SECONDS = 0.9f;

    /// <summary>Metres per second, with a parachute or an umbrella.</summary>
    private const float SINKING = 0.5f;

    /// <summary>Seconds until the rocket trembles the most.</summary>
    private const float NERVOUS_SECONDS = 14f;

    private static readonly Vector3 middle = new(0f, 2.7f, 0f);
    private static readonly Color soot = new(172, 162, 168), darkSmoke = new(140, 134, 160), heat = new(255, 150, 120);

    /// <summary>Where the watching animals stand, beside the pad.</summary>
    private static readonly Vector3[] places = [new(-1.75f, 0f, -1.5f), new(1.85f, 0f, -1.4f)];
    private static readonly (float Side, float Up, float Wait)[] fireworks = [(0.4f, 0f, 0.22f), (-1.7f, -0.9f, 0.2f), (1.9f, -1.2f, 0f)];

    [SceneData] internal StageView stage = null!;
    [SceneData] internal Transform focus = null!, frame = null!, lift = null!, body = null!, planet = null!;
    [SceneData] internal Movable rocketMovable = null!;
    [SceneData] internal Smoke smoke = null!;
    [SceneData] internal TimeBasedExecutionManager effects = null!;
    [SceneData] internal SoundSource ignition = null!, wind = null!, rattle = null!, sputter = null!, bang = null!;
    [SceneData] internal List<(Rect Thing, Vector3 Place, float Period)> neighbours = [];

    private readonly List<Character> friends = [];
    private RocketModel rocket = null!;
    private Character pilot = null!;

    /// <summary>The parachute or umbrella that carries the pilot down.</summary>
    private Transform? canopy;
    private float height, speed, seconds;
    private bool isFlying;

    /// <param name="ground">The asset of the launch pad, or any picture, which then lies on the game's own.</param>
    /// <param name="model">The asset of the rocket. The game's own replaces one that it doesn't have.</param>
    /// <param name="animals">The assets of the pilot and of the animals that watch.</param>
    public async Task Load(string ground, string model, params IReadOnlyList<string> animals)
    {
        await LayGround(ground);
        if (!Has<RocketModel>(model))
            Host.Note($"There is no rocket \"{model}\", so \"{OWN_ROCKET}\" flies instead");
        rocket = body.Add(await Find<RocketModel>(Has<RocketModel>(model) ? model : OWN_ROCKET));
        smoke.nozzle = rocket.nozzle;
        effects.executions =
        [
            new TimeBasedEvent(2.5f, wind.Play, wind.Stop), new TimeBasedEvent(6f, rattle.Play, rattle.Stop),
            new TimeBasedEvent(11f, rattle.Play, rattle.Stop), new MaterialColorChanger(4f, rocket.hull.Material, heat, NERVOUS_SECONDS),
        ];

        pilot = await Invite(animals[0], rocket.seat, default);
        foreach ((string animal, Vector3 place) in animals.Skip(1).Zip(places))
            friends.Add(await Invite(animal, Transform, place));

        // The pilot is darker, in the shade of the rocket's tip.
        foreach (MeshView part in pilot.meshs)
            part.Material.SetNumber(Material.GLOW, 0.3f);
        Place();
    }

    /// <summary>Ends when the rocket leaves the pad.</summary>
    public async Task Launch()
    {
        rocket.flame.Show();
        smoke.IsOn = true;
        ignition.Play();
        pilot.OnHitGood.Raise();
        stage.camera.Feel().Shake(0.5f);
        foreach (Character friend in friends)
            friend.OnHitPerfect.Raise();
        await body.Animate(
            IGNITION_SECONDS, t => body.LocalPosition = new Vector3(0.03f * MathF.Sin(t * 90f), -0.07f * MathF.Sin(t * MathF.PI), 0f), Curve.Linear);
        isFlying = true;
        effects.StartRunning();
    }

    /// <summary>Lets the pilot get off after a cashout. The rocket flies on until it is out of sight.</summary>
    public async Task Bail()
    {
        effects.StopRunning();
        GetOff(RocketForms.Parachute, over: 3.1f);
        pilot.OnHitPerfect.Raise();
        _ = frame.ScaleTo(0.78f, CLOSER_SECONDS);
        float outOfSight = lift.Position.Y + OUT_OF_SIGHT;
        await rocketMovable.StartDirectionalMovement(
            Vector3.UnitY, ESCAPE_SPEED, SECONDS_TO_ESCAPE_SPEED, Curve.InQuad, hasArrived: place => place.Position.Y > outOfSight);
        lift.Hide();
        smoke.IsOn = false;
    }

    /// <summary>Lets the rocket burst after its pilot has left.</summary>
    public async Task Burst()
    {
        foreach ((float side, float up, float wait) in fireworks)
        {
            Transform place = focus.Add<Transform>().Standing(side, 3.9f + up, 2f);
            place.Burst(Bursts.Fireworks, 1.1f);
            bang.Play();
            await Clock.GameDelay(wait, UntilDestroyed);
        }
    }

    /// <summary>Lets the rocket fall apart with its pilot, because the player didn't cash out in time.</summary>
    public async Task FallApart()
    {
        effects.StopRunning();
        (smoke.Color, smoke.Size) = (darkSmoke, 1.1f);
        pilot.OnAlmostFinishMovingFail.Raise();
        rocket.flame.Hide();
        sputter.Play();
        isFlying = false;
        await body.Animate(STUTTER_SECONDS, t =>
        {
            float hiccup = MathF.Abs(MathF.Sin(t * 3f * MathF.PI));
            body.LocalAngles = new Vector3(0f, 0f, 16f * MathF.Sin(t * 3f * MathF.PI) * (0.5f + t));
            body.LocalScale = new Vector3(1f + 0.12f * hiccup, 1f - 0.12f * hiccup, 1f + 0.12f * hiccup);
            MoveOn(speed * (1f - t));
        }, Curve.Linear);

        smoke.IsOn = false;
        smoke.Burst(rocket.seat.ToWorld(new Vector3(0f, 0.7f, 0f)), 30);
        rocket.seat.Burst(Bursts.Splinters, 1.4f);
        stage.camera.Feel().Shake(0.7f);
        GetOff(RocketForms.Umbrella, over: 2.4f);
        pilot.SetCharacterColor(soot);
        pilot.OnHitGood.Raise();
        _ = frame.ScaleTo(0.64f, CLOSER_SECONDS);
        await body.Animate(FALL_SECONDS, t =>
        {
            body.LocalPosition = new Vector3(-1.2f * t, 1.2f * t - 13f * t * t, 0f);
            body.LocalAngles = new Vector3(0f, 90f * t, 150f * t);
        }, Curve.Linear);
        lift.Hide();
        pilot.Says("Oops.", height: 1.95f);
    }

    /// <summary>Brings the pilot back to the pad, where the next rocket is ready. Ends when it is visible.</summary>
    public async Task Reset()
    {
        isFlying = smoke.IsOn = false;
        (smoke.Color, smoke.Size) = (Color.White, 1f);
        effects.StopRunning();
        effects.Reset();
        lift.Show();
        pilot.SceneObject.Get<Speech>()?.End();
        pilot.Transform.SetParent(rocket.seat, keepWorldPose: false);
        pilot.Standing(0f, 0f, 0f).SetScale(1f);
        pilot.Transform.LocalAngles = new Vector3(0f, 180f, 0f);
        pilot.SetCharacterColor(Color.White);
        if (canopy.Exists())
            canopy.SceneObject.Destroy();
        canopy = null;

        (body.LocalPosition, body.LocalAngles, body.LocalScale) = (Vector3.Zero, Vector3.Zero, Vector3.One);
        lift.LocalPosition = new Vector3(0f, RocketForms.PAD_HEIGHT, 0f);
        rocket.flame.Hide();
        rocket.cabin.Show();
        (speed, seconds) = (0f, 0f);
        _ = frame.ScaleTo(1f, RETURN_SECONDS);
        float top = height;
        await this.Animate(RETURN_SECONDS, t =>
        {
            height = top * (1f - t);
            Place();
        }, Curve.InOutCubic);
    }

    public override void Update(float deltaTime)
    {
        if (isFlying)
        {
            seconds += deltaTime;
            speed = MathF.Min(TOP_SPEED, speed + TOP_SPEED / SECONDS_TO_TOP_SPEED * deltaTime);
            MoveOn(speed);
            Tremble();
        }
        else if (canopy.Exists())
        {
            // The climb slows down first, and then the pilot sinks.
            speed = float.Lerp(-SINKING, speed, MathF.Exp(-4f * deltaTime));
            MoveOn(speed);
            canopy.LocalAngles = new Vector3(0f, 0f, 7f * MathF.Sin((float)Clock.GameTime * 2.2f));
        }
    }

    private async Task LayGround(string ground)
    {
        this.Add(await Find<Component>(Has<Component>(ground) ? ground : OWN_GROUND));
        if (!Has<Component>(ground) && await Pictures.Of(Host).LoadSoon(ground) is { } picture)
            this.Mesh(RocketForms.Ground).Material.Texture = picture;
    }

    private bool Has<T>(string asset) where T : Component => Host.Assets.NamesOf<ILayout<T>>().Contains(asset);

    private async Task<ILayout<T>> Find<T>(string asset) where T : Component =>
        await Host.Assets.Load<ILayout<T>>(asset) ?? throw new InvalidOperationException($"There is no {asset}");

    private async Task<Character> Invite(string animal, Transform place, Vector3 position)
    {
        Character guest = place.Add(await Find<Character>(animal)).Standing(position.X, position.Y, position.Z);
        guest.Transform.LocalAngles = new Vector3(0f, 180f - 9f * position.X, 0f);
        return guest;
    }

    /// <summary>Opens the rocket's tip, which then carries the pilot.</summary>
    private void GetOff(Mesh form, float over)
    {
        isFlying = false;
        rocket.cabin.Hide();
        canopy = focus.Add<Transform>("Canopy");
        canopy.Position = body.ToWorld(new Vector3(0f, RocketForms.FLOOR + over, -0.2f));
        MeshView cloth = canopy.Mesh(form);
        cloth.Material.SetNumber(Material.GLOW, 0.6f);
        cloth.Animate(
            OPENING_SECONDS, t => cloth.Transform.LocalScale = new Vector3(0.3f + 0.7f * t, 1.5f - 0.5f * t, 0.3f + 0.7f * t), Curve.OutBack);
        pilot.Transform.SetParent(canopy);
        pilot.Transform.LocalAngles = new Vector3(0f, 180f, 0f);
    }

    private void MoveOn(float metresPerSecond)
    {
        height = MathF.Max(0f, height + metresPerSecond * Clock.GameDelta);
        if (!canopy.Exists())
            lift.LocalPosition = new Vector3(0f, RocketForms.PAD_HEIGHT + height, 0f);
        Place();
    }

    private void Place()
    {
        focus.LocalPosition = middle with { Y = middle.Y + height };
        stage.view.Transform.LocalAngles = new Vector3(float.Lerp(PITCH_ON_PAD, PITCH_IN_FLIGHT, Share(2f, 22f)), 0f, 0f);
        stage.Paint(height < SPACE_FROM
            ? SkyLook.Mix(Skies.Day, Skies.Dusk, Share(DUSK_FROM, DUSK))
            : SkyLook.Mix(Skies.Dusk, Skies.Space, Share(SPACE_FROM, SPACE)));
        stage.sea.SceneObject.SetActive(height < DUSK);
        planet.SceneObject.SetActive(height >= DUSK);
        planet.LocalPosition = new Vector3(0f, float.Lerp(-30f, -10f, Share(DUSK, SPACE + 8f)), 34f);

        foreach ((Rect thing, Vector3 place, float period) in neighbours)
            thing.LocalPosition = place with { Y = place.Y + period * MathF.Max(0f, MathF.Ceiling((height - 6f - place.Y) / period)) };
    }

    /// <summary>Lets the rocket tremble, more and more during the flight.</summary>
    private void Tremble()
    {
        float now = (float)Clock.GameTime, nerves = MathF.Min(1f, seconds / NERVOUS_SECONDS);
        body.LocalAngles = new Vector3(
            0f, 14f * MathF.Sin(now * 0.9f), (1.5f + 2.5f * nerves) * MathF.Sin(now * 2.1f) + nerves * MathF.Sin(now * 47f));
        rocket.flame.LocalScale = new Vector3(
            1f + 0.08f * MathF.Sin(now * 61f), 1f + 0.16f * MathF.Sin(now * 43f), 1f + 0.08f * MathF.Sin(now * 61f));
    }

    private float Share(float from, float to) => Curve.Smooth.At((height - from) / (to - from));
}
