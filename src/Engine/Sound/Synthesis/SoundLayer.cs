namespace Kestrane.Engine;

/// <summary>An instrument of a <see cref="SoundRecipe"/>, with its notes.</summary>
internal sealed record SoundLayer
{
    public required Timbre Voice { get; init; }

    /// <summary>
    /// Notes such as <c>C5</c>, <c>F#4</c>, <c>Bb3</c>, one after the other; <c>-</c> is a rest, <c>x</c> a stroke without a
    /// pitch, <c>C4+E4</c> sound together, <c>C4:2</c> lasts two beats, and <c>|</c> only helps to read. Lines are joined.
    /// </summary>
    public required string[] Notes { get; init; }

    /// <summary>Seconds from one note to the next.</summary>
    public float Beat { get; init; } = 0.1f;

    /// <summary>Seconds until the layer comes in.</summary>
    public float At { get; init; }

    /// <summary>Decibels relative to the other layers.</summary>
    public float Volume { get; init; }

    /// <summary>From -1, left, to 1, right.</summary>
    public float Pan { get; init; }

    /// <summary>The seconds in which a note swells, stays, and dies away.</summary>
    public float Attack { get; init; } = 0.003f;
    public float Hold { get; init; }
    public float Fade { get; init; } = 0.3f;

    /// <summary>Semitones that a note has risen by at its end, and how far it trembles.</summary>
    public float Slide { get; init; }
    public float Tremble { get; init; }

    /// <summary>The pitch of noise in hertz, at the start and end of a stroke; the sharper, the more it is a tone.</summary>
    public float Tone { get; init; } = 1000f;
    public float EndTone { get; init; }
    public float Sharpness { get; init; } = 1f;
}
