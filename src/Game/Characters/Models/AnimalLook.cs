namespace Kestrane.Ombrix;

/// <summary>What tells one animal from another.</summary>
internal sealed record AnimalLook
{
    public required Color Fur { get; init; }

    /// <summary>Muzzle, belly and the tip of the tail.</summary>
    public required Color Belly { get; init; }
    public required Color Clothes { get; init; }
    public required Color Helmet { get; init; }

    /// <summary>Stands upright where it joins the head.</summary>
    public required Mesh Ear { get; init; }
    public float EarTilt { get; init; } = 24f;
    public Mesh? Tail { get; init; }

    /// <summary>Muzzle and nose, as they lie on its head. See <see cref="Snouts"/>.</summary>
    public required Mesh Snout { get; init; }
    public Color? Patches { get; init; }

    /// <summary>One of <see cref="Habits"/>.</summary>
    public required Func<float, FigurePose> Habit { get; init; }

    /// <summary>In place of those in the face.</summary>
    public Mesh? EyesOnTop { get; init; }
}
