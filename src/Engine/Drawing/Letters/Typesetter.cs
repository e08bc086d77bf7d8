namespace Kestrane.Engine;

/// <summary>Finds letters in about the size in which they are seen.</summary>
internal sealed class Typesetter(TileAtlas atlas)
{
    private const float STEPS_PER_OCTAVE = 2f;
    private const float SMALLEST = 12f;
    private const float LARGEST = 128f;

    private readonly Dictionary<(FontFace Font, int Size), Letters> sizes = [];

    /// <param name="pixels">The size of the text on the screen.</param>
    public Letters Get(FontFace font, float pixels)
    {
        float step = MathF.Ceiling(MathF.Log2(Math.Clamp(pixels, SMALLEST, LARGEST)) * STEPS_PER_OCTAVE - 0.1f);
        int size = (int)MathF.Round(MathF.Pow(2f, step / STEPS_PER_OCTAVE));
        if (!sizes.TryGetValue((font, size), out Letters? letters))
            sizes.Add((font, size), letters = new Letters(font, atlas, size));
        return letters;
    }
}
