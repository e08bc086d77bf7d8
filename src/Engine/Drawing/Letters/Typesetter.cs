namespace Kestrane.Engine;

/// <summary>Finds letters in about the size in which they are seen.</summary>
internal sealed class Typesetter(TileAtlas atlas)
{
    private const float STEPS_PER_OCTAVE = 2f;
    private const float SMALLEST = 12f;
    private const float LARGEST = 128f;

    private readonly Dictionary<FontFace, List<Letters>> fonts = [];

    /// <summary>
    /// The letters for text of that size. While they are still being painted, such as after the window was resized, letters of another
    /// size.
    /// </summary>
    /// <param name="pixels">The size of the text on the screen.</param>
    public Letters Get(FontFace font, float pixels)
    {
        float step = MathF.Ceiling(MathF.Log2(Math.Clamp(pixels, SMALLEST, LARGEST)) * STEPS_PER_OCTAVE - 0.1f);
        int size = (int)MathF.Round(MathF.Pow(2f, step / STEPS_PER_OCTAVE));
        if (!fonts.TryGetValue(font, out List<Letters>? sizes))
            fonts.Add(font, sizes = []);

        Letters? wanted = null, nearest = null;
        foreach (Letters letters in sizes)
            if (letters.Size == size)
                wanted = letters;
        if (wanted is null)
            sizes.Add(wanted = new Letters(font, atlas, size));
        if (wanted.IsReady)
            return wanted;

        foreach (Letters letters in sizes)
            if (letters.IsPainted && (nearest is null || Math.Abs(letters.Size - size) < Math.Abs(nearest.Size - size)))
                nearest = letters;
        return nearest ?? wanted;
    }
}
