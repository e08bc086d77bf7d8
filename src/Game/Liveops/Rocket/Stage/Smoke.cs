namespace Kestrane.Ombrix;

/// <summary>Round puffs of smoke that stay behind, swell and disappear. On the ground they roll to the sides.</summary>
internal sealed class Smoke : Component
{
    private const int PUFFS = 30;
    private const float SECONDS = 1.1f, PER_SECOND = 26f;
    private const float SWELLING = 0.25f;

    private readonly List<(MeshView View, Vector3 Way, float Size)> puffs = [];
    private readonly float[] ages = new float[PUFFS];

    /// <summary>The source of the smoke.</summary>
    internal Transform nozzle = null!;

    private float due;
    private int next;

    public bool IsOn { get; set; }
    public Color Color { get; set; } = Color.White;
    public float Size { get; set; } = 1f;

    public override void Created()
    {
        base.Created();
        for (int i = 0; i < PUFFS; i++)
        {
            MeshView view = this.Mesh(RocketForms.Puff).Hidden();
            view.Material.SetNumber(Material.GLOW, 0.45f);
            puffs.Add((view, default, 1f));
            ages[i] = SECONDS;
        }
    }

    public override void Update(float deltaTime)
    {
        for (int i = 0; i < PUFFS; i++)
            Grow(i, deltaTime);

        due = IsOn ? due + deltaTime * PER_SECOND : 0f;
        for (; due >= 1f; due--)
        {
            Vector3 place = Transform.ToLocal(nozzle.Position);
            bool isLow = place.Y < 2f;
            (float sin, float cos) = MathF.SinCos(next * 2.4f);
            Puff(place with { Y = isLow ? 0.2f : place.Y }, new Vector3(sin, 0f, cos * 0.6f) * (isLow ? 4.2f : 0.5f), Size);
        }
    }

    /// <summary>Sends puffs to all sides at once.</summary>
    public void Burst(Vector3 place, int count)
    {
        Vector3 middle = Transform.ToLocal(place);
        for (int i = 0; i < count; i++)
        {
            (float sin, float cos) = MathF.SinCos(i * 2.4f);
            float away = 1.15f * MathF.Sqrt(i / (float)count);
            Vector3 way = new(sin * away, cos * away, -0.5f);
            Puff(middle + way, way * 1.6f, 1.2f * Size);
        }
    }

    private void Puff(Vector3 place, Vector3 way, float size)
    {
        MeshView view = puffs[next].View;
        puffs[next] = (view, way, size * (0.7f + 0.16f * (next % 4)));
        view.Transform.LocalPosition = place;
        view.Material.Color = Color;
        ages[next] = 0f;
        next = (next + 1) % PUFFS;
    }

    private void Grow(int index, float deltaTime)
    {
        (MeshView view, Vector3 way, float size) = puffs[index];
        float age = ages[index] += deltaTime / SECONDS;
        view.SceneObject.SetActive(age < 1f);
        if (age >= 1f)
            return;

        view.SetScale(size * MathF.Min(1f, 0.35f + age / SWELLING * 0.65f) * (1f - age * age));
        view.Transform.LocalPosition += way * (deltaTime * (1f - age));
    }
}
