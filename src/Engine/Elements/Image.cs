namespace Kestrane.Engine;

public sealed class Image : Component
{
    /// <summary>Null draws nothing. A picture with a border is stretched between its corners.</summary>
    public Picture? Picture { get; set; }
    public Color Color { get; set; }
    public bool KeepsAspect { get; set; }

    /// <summary>How much of it is drawn, from 0 to 1.</summary>
    public float FillAmount { get; set; }
    public FillShape FillShape { get; set; }

    /// <summary>Presses go through to what lies behind.</summary>
    public bool IgnoresPresses { get; set; }

    /// <summary>Drawn only where the masks above it hide the others.</summary>
    public bool IsOutsideMask { get; set; }

    /// <summary>Raised with true when masks hide all of it, and with false when some of it is seen again.</summary>
    public SceneEvent<bool> OnMasked { get; }
}
