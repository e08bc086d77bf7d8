namespace Kestrane.Ombrix;

/// <summary>The settings of a particle burst. Lengths are in metres, times in seconds; on a canvas they are converted.</summary>
/// <param name="Spread">The angle from upright, in degrees.</param>
/// <param name="Reach">How far from the middle the particles start.</param>
internal sealed record Burst(
    string Name, string Picture, int Count, float Size, float Speed, float Spread, float Gravity, float Drag = 0f, float Reach = 0.1f,
    float MinSeconds = 0.6f, float MaxSeconds = 1f, float Trail = 0f)
{
    public IReadOnlyList<Color> Colors { get; init; } = [];

    /// <summary>Gives all particles of a burst the same colour, chosen at random each time.</summary>
    public bool IsOfOneColor { get; init; }
    public bool IsGlowing { get; init; }
    public bool Flutters { get; init; }

    /// <summary>Another burst that is played together with this one.</summary>
    public Burst? With { get; init; }
}
