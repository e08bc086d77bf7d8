using System.Globalization;

namespace Kestrane.Engine;

/// <summary>Reads what a layer plays.</summary>
internal static class Score
{
    private const string LETTERS = "C D EF G A B";
    private const float A4_HERTZ = 440f;
    private const int A4 = 57;

    /// <summary>Each note with its start, in beats, and its frequency; that is 0 for a stroke without a pitch.</summary>
    public static IEnumerable<(float Beat, float Hertz)> Read(IEnumerable<string> lines)
    {
        float beat = 0f;
        foreach (string word in lines.SelectMany(line => line.Split([' ', '|'], StringSplitOptions.RemoveEmptyEntries)))
        {
            string[] parts = word.Split(':');
            if (parts[0] != "-")
                foreach (string note in parts[0].Split('+'))
                    yield return (beat, note == "x" ? 0f : Hertz(note));

            beat += parts.Length > 1 ? float.Parse(parts[1], CultureInfo.InvariantCulture) : 1f;
        }
    }

    private static float Hertz(string note)
    {
        int letter = LETTERS.IndexOf(note[0]);
        if (letter < 0 || note[0] == ' ')
            throw new FormatException($"\"{note}\" is no note");

        int shift = note[1] switch { '#' => 1, 'b' => -1, _ => 0 };
        int octave = int.Parse(note.AsSpan(shift == 0 ? 1 : 2), CultureInfo.InvariantCulture);
        return A4_HERTZ * MathF.Pow(2f, (12 * octave + letter + shift - A4) / 12f);
    }
}
