namespace Kestrane.Ombrix;

internal sealed record AnimalLook
{
    public required Color Fur { get; init; }

    /// <summary>Muzzle, belly and the tip of the tail.</summary>
    public required Color Belly { get; init; }
    public required Color Clothes { get; init; }
    public required Color Helmet { get; init; }

    /// <summary>The end that joins the head is at the bottom.</summary>
    public required Mesh Ear { get; init; }
    public float EarTilt { get; init; } = 24f;
    public Mesh? Tail { get; init; }

    /// <summary>Muzzle and nose, placed relative to the head. See <see cref="Snouts"/>.</summary>
    public required Mesh Snout { get; init; }
    public Color? Patches { get; init; }

    /// <summary>The animal's idle animation, from <see cref="Habits"/>.</summary>
    public required Func<float, FigurePose> Habit { get; init; }

    /// <summary>Replaces the eyes in the face.</summary>
    public Mesh? EyesOnTop { get; init; }
}
