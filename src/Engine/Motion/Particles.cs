namespace Kestrane.Engine;

/// <summary>Many small pictures that fly and fade, in the world or on a canvas.</summary>
public sealed class Particles : Component
{
    public Picture? Picture { get; set; }
    public bool PlaysWhenShown { get; set; }

    /// <summary>Born at once, and every second from then on.</summary>
    public int Burst { get; set; }
    public float Rate { get; set; }
    public int MaxCount { get; set; }
    public float MinLifetime { get; set; }
    public float MaxLifetime { get; set; }
    public float Speed { get; set; }

    /// <summary>How far they spread from y, in degrees.</summary>
    public float Spread { get; set; }
    public float Gravity { get; set; }
    public float Size { get; set; }
    public Color Color { get; set; }
    public bool IsGlowing { get; set; }

    /// <summary>Here and below.</summary>
    public void Play() { }

    /// <summary>Ends the birth of new ones, here and below; the living ones go on unless they are cleared.</summary>
    public void Stop(bool clear = false) { }

    /// <summary>Those that live now, for drawing.</summary>
    internal ReadOnlySpan<Particle> Living => throw null!;

    /// <summary>The canvas on which they fly, or null for the world.</summary>
    internal Transform? Space => throw null!;
}
