using System.Runtime.InteropServices;

namespace Kestrane.Engine;

/// <summary>Many small pictures that fly and fade, in the world or on a canvas.</summary>
public sealed class Particles : Component
{
    /// <summary>No two are alike: their speed and size differ by up to so much.</summary>
    private const float VARIETY = 0.35f;
    private const float MAX_SPIN = 5f;

    private readonly List<Particle> living = [];
    private Transform? space;
    private bool isPlaying;
    private float due;

    public Picture? Picture { get; set; }
    public bool PlaysWhenShown { get; set; }

    /// <summary>Born at once, and every second from then on.</summary>
    public int Burst { get; set; }
    public float Rate { get; set; }
    public int MaxCount { get; set; } = 200;
    public float MinLifetime { get; set; } = 0.6f;
    public float MaxLifetime { get; set; } = 1.2f;
    public float Speed { get; set; } = 3f;

    /// <summary>How far they spread from y, in degrees.</summary>
    public float Spread { get; set; } = 40f;
    public float Gravity { get; set; } = 9.81f;

    /// <summary>They are born anywhere in a box that reaches so far to each side.</summary>
    public Vector3 Reach { get; set; }

    /// <summary>The share of its speed that the air takes from each one in a second.</summary>
    public float Drag { get; set; }
    public float Size { get; set; } = 0.2f;
    public Color Color { get; set; } = Color.White;

    /// <summary>Where there are some, each gets one of them in place of <see cref="Color"/>.</summary>
    public IReadOnlyList<Color> Colors { get; set; } = [];
    public bool IsGlowing { get; set; }

    /// <summary>They turn over in the air, like paper and coins.</summary>
    public bool Flutters { get; set; }

    /// <summary>Each is drawn out along its way, as long as it flies in so many seconds.</summary>
    public float Trail { get; set; }

    /// <summary>Those that live now, for drawing.</summary>
    internal ReadOnlySpan<Particle> Living => CollectionsMarshal.AsSpan(living);

    /// <summary>The canvas on which they fly, or null for the world.</summary>
    internal Transform? Space => space;

    /// <summary>Here and below.</summary>
    public void Play()
    {
        foreach (Particles each in SceneObject.GetAllBelow<Particles>())
            each.Begin();
    }

    /// <summary>Ends the birth of new ones, here and below; the living ones go on unless they are cleared.</summary>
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

    /// <summary>A burst that suits a canvas, where a unit is as small as a pixel.</summary>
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
        // A burst for something that nobody sees is none.
        if (!SceneObject.IsActiveInScene || !IsEnabled)
            return;

        space = FindCanvas();
        isPlaying = true;
        living.EnsureCapacity(MaxCount);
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

    /// <summary>Somewhere in a cone about y; on a canvas in a fan, for nothing there leaves the plane.</summary>
    private Vector3 Direction()
    {
        float limit = float.DegreesToRadians(Spread);
        if (space != null)
        {
            (float x, float y) = MathF.SinCos((2f * Luck.NextSingle() - 1f) * limit);
            return new Vector3(x, y, 0f);
        }

        // Even over the cap of the ball, or they would crowd in its middle.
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
