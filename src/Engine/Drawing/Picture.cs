namespace Kestrane.Engine;

public sealed class Picture
{
    public int Width { get; }
    public int Height { get; }

    /// <summary>From the bytes of a PNG, JPEG or WebP file, on any thread. Null if they are neither.</summary>
    public static Picture? Decode(byte[] file) => throw null!;

    /// <summary>A piece of it, in pixels from the upper left; the border keeps its size when the piece is stretched.</summary>
    public Picture Cut(int x, int y, int width, int height, Insets border = default) => throw null!;
    public byte[] ToPng() => throw null!;

    /// <summary>How large it is in units of the design where nothing else says so.</summary>
    internal Vector2 NaturalSize => new(Width, Height);

    /// <summary>What keeps its size when it is stretched, in the same units.</summary>
    internal Insets Border => default;
}
