using System.Globalization;

namespace Kestrane.Rules;

/// <summary>How far a thief had got when the game ended. The next login tells it to the server, which pays that much.</summary>
public sealed record OpenedBoxes(string Match, int Count)
{
    /// <summary>The login's variable.</summary>
    public const string VARIABLE = "opened_boxes";

    private const char SEPARATOR = ' ';

    public static OpenedBoxes? Read(string? text) =>
        text?.Split(SEPARATOR) is [var match, var count] && int.TryParse(count, NumberStyles.None, CultureInfo.InvariantCulture, out int opened)
            ? new OpenedBoxes(match, opened)
            : null;

    public override string ToString() => string.Create(CultureInfo.InvariantCulture, $"{Match}{SEPARATOR}{Count}");
}
