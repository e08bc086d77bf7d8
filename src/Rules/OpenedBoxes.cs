using System.Globalization;

namespace Kestrane.Rules;

/// <summary>
/// The number of boxes that the player had opened in a steal when the game closed. The game sends it with the next login, and the server pays
/// these boxes.
/// </summary>
public sealed record OpenedBoxes(string Match, int Count)
{
    /// <summary>The name of the login's variable.</summary>
    public const string VARIABLE = "opened_boxes";

    private const char SEPARATOR = ' ';

    public static OpenedBoxes? Read(string? text) =>
        text?.Split(SEPARATOR) is [var match, var count] && int.TryParse(count, NumberStyles.None, CultureInfo.InvariantCulture, out int opened)
            ? new OpenedBoxes(match, opened)
            : null;

    public override string ToString() => string.Create(CultureInfo.InvariantCulture, $"{Match}{SEPARATOR}{Count}");
}
