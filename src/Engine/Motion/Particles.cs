using System.Runtime.InteropServices;

namespace Kestrane.Engine;

/// <summary>Many small pictures that fly and fade, in the world or on a canvas.</summary>
public sealed class Particles : Component
{
    /// <summary>The share by which speed and size differ at most from one particle to the next.</summary>
    private const float VARIETY = 0.35f;
    private const float MAX_SPIN = 5f;

    private readonly List<Particle> living = [];
    private Transform? space;
    private bool isPlaying;
    private float due;

    public Picture? Picture { get; set; }
    public bool PlaysWhenShown { get; set; }

    /// <summary>How many particles are born at once. <see cref="Rate"/> is how many follow every second.</summary>
    public int Burst { get; set; }
    public float Rate { get; set; }
    public int MaxCount { get; set; } = 200;
    public float MinLifetime { get; set; } = 0.6f;
    public float MaxLifetime { get; set; } = 1.2f;
    public float Speed { get; set; } = 3f;

    /// <summary>The largest angle between the y axis and a particle's direction, in degrees.</summary>
    public float Spread { get; set; } = 40f;
    public float Gravity { get; set; } = 9.81f;

    /// <summary>Half the size of the box in which particles are born.</summary>
    public Vector3 Reach { get; set; }

    /// <summary>The share of a particle's speed that the air takes in a second.</summary>
    public float Drag { get; set; }
    public float Size { get; set; } = 0.2f;
    public Color Color { get; set; } = Color.White;

    /// <summary>If there are any, each particle gets one of them in place of <see cref="Color"/>.</summary>
    public IReadOnlyList<Color> Colors { get; set; } = [];
    public bool IsGlowing { get; set; }

    /// <summary>Whether particles turn over in the air, like paper and coins.</summary>
    public bool Flutters { get; set; }

    /// <summary>Draws each particle as a streak as long as its way in that many seconds.</summary>
    public float Trail { get; set; }

    internal ReadOnlySpan<Particle> Living => CollectionsMarshal.AsSpan(living);

    /// <summary>The canvas on which they fly, or null for the world.</summary>
    internal Transform? Space => space;

    /// <summary>Starts all particles on this object and below it.</summary>
    public void Play()
    {
        foreach (Particles each in SceneObject.GetAllBelow<Particles>())
            each.Begin();
    }

    /// <summary>Stops new particles on this object and below it; living ones go on unless they are cleared.</summary>
    public void Stop(bool clear = false)
    {
        foreach (Particles each in SceneObject.GetAllBelow<Particles>())
            each.End(clear);
    }

    public override void Enabled()
    {
        if (PlaysWhenShown)
            Begin();
    }

    public override void Disabled() => End(clear: true);

    /// <summary>Scales speed and size up for a canvas, where a unit is about a pixel.</summary>
    internal void UseCanvasMeasures()
    {
        Speed = 1400f;
        Gravity = 1800f;
        Drag = 1.2f;
        Size = 48f;
        Spread = 70f;
        MinLifetime = 0.8f;
        MaxLifetime = 1.6f;
    }

    internal void Step(float seconds)
    {
        Span<Particle> all = CollectionsMarshal.AsSpan(living);
        float kept = MathF.Exp(-Drag * seconds);
        int count = 0;
        for (int i = 0; i < all.Length; i++)
        {
            Particle each = all[i];
            each.Age += seconds;
            if (each.Age >= each.Lifetime)
                continue;

            each.Velocity *= kept;
            each.Velocity.Y -= Gravity * seconds;
            each.Position += each.Velocity * seconds;
            each.Angle += each.Spin * seconds;
            all[count++] = each;
        }

        CollectionsMarshal.SetCount(living, count);

        if (!isPlaying)
            return;

        due += Rate * seconds;
        Bear((int)due);
        due -= (int)due;
    }

    private void Begin()
    {
        // While the object is hidden, a burst is dropped rather than kept for later.
        if (!SceneObject.IsActiveInScene || !IsEnabled)
            return;

        space = FindCanvas();
        isPlaying = true;
        living.EnsureCapacity(Math.Min(MaxCount, Burst + (int)MathF.Ceiling(Rate * MaxLifetime)));
        Bear(Burst);
    }

    private void End(bool clear)
    {
        isPlaying = false;
        due = 0f;
        if (clear)
            living.Clear();
    }

    private void Bear(int count)
    {
        if (count == 0)
            return;

        Vector3 origin = space?.ToLocal(Transform.Position) ?? Transform.Position;
        Quaternion turn = Transform.Rotation;
        for (int i = Math.Min(count, MaxCount - living.Count); i > 0; i--)
            living.Add(new Particle
            {
                Position = origin + Reach * (2f * new Vector3(Luck.NextSingle(), Luck.NextSingle(), Luck.NextSingle()) - Vector3.One),
                Velocity = Vector3.Transform(Direction(), turn) * (Speed * Vary()),
                Angle = Luck.NextSingle() * MathF.Tau,
                Spin = (2f * Luck.NextSingle() - 1f) * MAX_SPIN,
                Size = Size * Vary(),
                Lifetime = float.Lerp(MinLifetime, MaxLifetime, Luck.NextSingle()),
                Color = Colors.Count > 0 ? Colors[Luck.Next(Colors.Count)] : Color,
            });
    }

    private float Vary() => 1f + (2f * Luck.NextSingle() - 1f) * VARIETY;

    /// <summary>A random direction in a cone about y; on a canvas in a fan, because particles there must stay in its plane.</summary>
    private Vector3 Direction()
    {
        float limit = float.DegreesToRadians(Spread);
        if (space != null)
        {
            (float x, float y) = MathF.SinCos((2f * Luck.NextSingle() - 1f) * limit);
            return new Vector3(x, y, 0f);
        }

        // Evenly spread over the ball's cap; evenly spread angles would crowd particles in the middle.
        float height = float.Lerp(MathF.Cos(Math.Min(limit, MathF.PI)), 1f, Luck.NextSingle());
        float radius = MathF.Sqrt(1f - height * height);
        (float sin, float cos) = MathF.SinCos(Luck.NextSingle() * MathF.Tau);
        return new Vector3(radius * cos, height, radius * sin);
    }

    private Transform? FindCanvas()
    {
        Transform? found = null;
        for (Transform? each = Transform; each is Rect; each = each.Parent)
            found = each;

        return found;
    }
}
