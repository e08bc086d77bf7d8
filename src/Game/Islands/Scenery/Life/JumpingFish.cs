namespace Kestrane.Ombrix;

/// <summary>A fish that jumps out of the water now and then, beside the path.</summary>
internal sealed class JumpingFish : Component
{
    private const float SECONDS = 1.1f;
    private const float HEIGHT = 1.1f;
    private const float WIDTH = 1.6f;
    private const float MIN_PAUSE = 2.5f;
    private const float MAX_PAUSE = 7f;

    private static readonly Mesh form = new Mesh()
        .Add(Forms.Ball(0.15f, 0.62f, Paint.Orange, new Color(255, 196, 90), 10), new(0f, 0f, -0.31f), new(90f, 0f, 0f))
        .Add(Solids.Slab(0.03f, Paint.Red, new(-0.02f, 0f), new(-0.2f, 0.16f), new(-0.2f, -0.16f)), new(0f, 0f, -0.28f), new(0f, -90f, 0f))
        .Add(Forms.Ball(0.03f, 0.05f, Paint.Ink, segments: 6), new(0.1f, 0.04f, 0.16f))
        .Add(Forms.Ball(0.03f, 0.05f, Paint.Ink, segments: 6), new(-0.1f, 0.04f, 0.16f));

    /// <summary>The character's place: fish jump beside it.</summary>
    [SceneData] internal Transform middle = null!;

    private MeshView fish = null!;
    private Particles drops = null!;
    private Vector3 place;
    private float yaw;
    private double next = MIN_PAUSE;
    private bool isOut;

    public override void Created()
    {
        base.Created();
        fish = this.Mesh(form);
        fish.Hide();
        drops = Splash.Drops(this, 9);
    }

    public override void Update(float deltaTime)
    {
        float time = (float)(Clock.GameTime - next);
        if (time < 0f)
            return;

        if (!isOut)
            Begin();

        float share = time / SECONDS;
        (float sin, float cos) = MathF.SinCos(float.DegreesToRadians(yaw));
        float way = (share - 0.5f) * WIDTH;
        fish.Transform.Position = place + new Vector3(sin * way, HEIGHT * (1f - 4f * (share - 0.5f) * (share - 0.5f)) - 0.3f, cos * way);
        fish.Transform.Angles = new Vector3((share - 0.5f) * 130f, yaw, 0f);
        if (share >= 1f)
            End();
    }

    private void Begin()
    {
        // The fish jumps on the left of the path or below it, where there are never any pillars.
        Random random = Luck;
        float away = random.NextSingle() < 0.6f ? 4f + 4f * random.NextSingle() : -3f - random.NextSingle();
        place = middle.Position with { Y = 0f } + new Vector3(-away, 0f, away) * 0.7f;
        yaw = random.Next(360);
        isOut = true;
        fish.Show();
        Throw(-0.5f);
    }

    private void End()
    {
        Throw(0.5f);
        fish.Hide();
        isOut = false;
        next = Clock.GameTime + float.Lerp(MIN_PAUSE, MAX_PAUSE, Luck.NextSingle());
    }

    private void Throw(float share)
    {
        (float sin, float cos) = MathF.SinCos(float.DegreesToRadians(yaw));
        drops.Transform.Position = place + new Vector3(sin, 0f, cos) * (share * WIDTH);
        drops.Play();
    }
}
