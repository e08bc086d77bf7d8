using FontStashSharp;

namespace Kestrane.Engine;

/// <summary>One font: measured without a window, and drawn from the same file.</summary>
internal sealed class FontFace
{
    /// <summary>Null when the file is missing; then nothing can be drawn, and lengths are those of a stand-in.</summary>
    public FontSystem? System { get; }

    /// <summary>What <see cref="FontSystem.GetFont"/> wants for a text of size 1: it counts from the highest to the lowest line.</summary>
    public float SystemSize { get; }
}
