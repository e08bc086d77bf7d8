/*
 * Turns names into snake case in one pass, using the kind of the previous character to decide
 * where an underscore goes.
 */
using System.Text;

namespace Jorn.Metronome;

public static class CaseConverter
{
    public enum CaseState
    {
        Start,
        Lower,
        Upper
    }

    /// <summary>Converts "HTTPCall" to "http_call".</summary>
    public static string? ToSnakeCase(string? text)
    {
        if (string.IsNullOrEmpty(text))
            return text;

        StringBuilder converted = new(text.Length + 8);
        CaseState state = CaseState.Start;
        for (int i = 0; i < text.Length; i++)
        {
            char letter = text[i];
            if (char.IsUpper(letter))
            {
                // In "HTTPCall" the C follows a capital but precedes a small letter, so it begins
                // a word. The D of "UserID" doesn't, which gives "user_id".
                bool beginsWord = i + 1 < text.Length && !char.IsUpper(text[i + 1]) && text[i + 1] != '_';
                if (state == CaseState.Lower || (state == CaseState.Upper && beginsWord))
                    converted.Append('_');
                state = CaseState.Upper;
            }
            else
            {
                // An underscore resets the state, so "A_B" becomes "a_b" without a second one.
                state = letter == '_' ? CaseState.Start : CaseState.Lower;
            }
            converted.Append(char.ToLowerInvariant(letter));
        }
        return converted.ToString();
    }
}
