namespace Kestrane.Ombrix;

/// <summary>The particles that drift in the air: they fall, rise or float.</summary>
/// <param name="Picture">The name of a particle's picture.</param>
/// <param name="Size">The size in metres.</param>
/// <param name="Fall">The speed in metres per second. Negative values let the particles rise.</param>
internal sealed record Drift(string Picture, float Size, float Fall, float Rate = 5f, params IReadOnlyList<Color> Colors)
{
    public bool IsGlowing { get; init; }
}
