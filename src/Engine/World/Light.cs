namespace Kestrane.Engine;

/// <summary>The sun: shines along z, and throws soft shadows. Each camera sees by the one that is nearest to it.</summary>
public sealed class Light : Component
{
    public Color Color { get; set; } = new(255, 236, 200);

    /// <summary>The light that comes from the sky into the shadows.</summary>
    public Color Fill { get; set; } = new(180, 184, 226);
}
