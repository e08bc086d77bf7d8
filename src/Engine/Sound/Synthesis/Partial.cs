namespace Kestrane.Engine;

/// <summary>
/// One of the sines that make a timbre: its frequency and its loudness against the note's, and how much of the note's time it
/// takes to die away.
/// </summary>
internal readonly record struct Partial(float Ratio, float Gain, float Fade)
{
    public static IReadOnlyList<Partial> Of(Timbre timbre) => timbre switch
    {
        Timbre.Sine => [new(1f, 1f, 1f)],
        Timbre.Round => [new(1f, 1f, 1f), new(2f, 0.25f, 0.7f), new(3f, 0.08f, 0.5f)],
        Timbre.Mallet => [new(1f, 1f, 1f), new(3.98f, 0.28f, 0.3f), new(9.4f, 0.07f, 0.1f)],
        Timbre.Chime => [new(1f, 1f, 1f), new(2.76f, 0.3f, 0.5f), new(5.4f, 0.12f, 0.3f), new(8.93f, 0.04f, 0.15f)],
        Timbre.Pluck =>
        [
            new(1f, 1f, 1f), new(2f, 0.5f, 0.75f), new(3.001f, 0.28f, 0.55f),
            new(4.003f, 0.14f, 0.4f), new(5.006f, 0.08f, 0.3f),
        ],
        Timbre.Pad => [new(0.9975f, 0.5f, 1f), new(1.0025f, 0.5f, 1f), new(2.003f, 0.12f, 1f), new(2.996f, 0.05f, 1f)],
        Timbre.Horn =>
        [
            new(1f, 1f, 1f), new(2f, 0.55f, 0.9f), new(3f, 0.35f, 0.8f), new(4f, 0.18f, 0.65f), new(5f, 0.08f, 0.5f),
        ],
        _ => [],
    };
}
