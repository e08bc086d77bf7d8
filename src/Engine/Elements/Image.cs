namespace Kestrane.Engine;

public sealed class Image : Component, IContent
{
    private SceneEvent<bool>? onMasked;

    /// <summary>Null draws nothing. A picture with a border is stretched between its corners.</summary>
    public Picture? Picture
    {
        get;
        set
        {
            bool changesSize = !IsBackground && field?.NaturalSize != value?.NaturalSize;
            field = value;
            if (changesSize)
                Rect.MarkStale();
        }
    }

    public Color Color { get; set; } = Color.White;
    public bool KeepsAspect { get; set; }

    /// <summary>How much of the picture is drawn, from 0 to 1.</summary>
    public float FillAmount { get; set; } = 1f;
    public FillShape FillShape { get; set; }

    /// <summary>Presses go through to what lies behind.</summary>
    public bool IgnoresPresses { get; set; }

    /// <summary>Drawn only where the masks above it hide the others.</summary>
    public bool IsOutsideMask { get; set; }

    /// <summary>Raised with true when masks hide all of it, and with false when some of it is seen again.</summary>
    public SceneEvent<bool> OnMasked
    {
        get
        {
            if (onMasked is null)
            {
                onMasked = new SceneEvent<bool>();
                Host.Canvases.WatchMasking(this);
            }

            return onMasked;
        }
    }

    /// <summary>The picture lies behind the rectangle's content and doesn't count for its size.</summary>
    internal bool IsBackground { get; set; }

    Vector2 IContent.Measure(float maxWidth)
    {
        if (IsBackground || Picture is null)
            return Vector2.Zero;

        // Only a picture that was placed by hand may stick out of its parent.
        Vector2 size = Picture.NaturalSize;
        if (size.X <= maxWidth || maxWidth <= 0f || Rect.IsPlaced)
            return size;

        return new Vector2(maxWidth, Picture.Border == default ? size.Y * maxWidth / size.X : size.Y);
    }
}
