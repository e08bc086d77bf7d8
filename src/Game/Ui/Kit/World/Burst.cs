namespace Kestrane.Ombrix;

/// <summary>Many small things that fly off at once. Lengths are in metres, times in seconds; a canvas has measures to suit.</summary>
/// <param name="Spread">Degrees from upright.</param>
/// <param name="Reach">How far from the middle they begin.</param>
internal sealed record Burst(
    string Name, string Picture, int Count, float Size, float Speed, float Spread, float Gravity, float Drag = 0f, float Reach = 0.1f,
    float MinSeconds = 0.6f, float MaxSeconds = 1f, float Trail = 0f)
{
    public IReadOnlyList<Color> Colors { get; init; } = [];

    /// <summary>Another one each time.</summary>
    public bool IsOfOneColor { get; init; }
    public bool IsGlowing { get; init; }
    public bool Flutters { get; init; }

    /// <summary>Something else that comes with it.</summary>
    public Burst? With { get; init; }
}
