namespace Kestrane.Ombrix;

/// <summary>Something light that comes down, goes up or hangs in the air.</summary>
/// <param name="Picture">The name of one of them.</param>
/// <param name="Size">In metres.</param>
/// <param name="Fall">Metres a second; less than 0 to rise.</param>
internal sealed record Drift(string Picture, float Size, float Fall, float Rate = 5f, params IReadOnlyList<Color> Colors)
{
    public bool IsGlowing { get; init; }
}
