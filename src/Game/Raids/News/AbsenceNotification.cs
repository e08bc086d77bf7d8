using System.Globalization;

namespace Kestrane.Ombrix;

/// <summary>Tells the player at the start, in one line, of the thefts and held shields since the last visit.</summary>
public sealed class AbsenceNotification : Notification
{
    /// <summary>The server sends no notifications with this code.</summary>
    internal const int CODE = -1;

    /// <param name="dictionary">"stolen": the number of coins. "held": the number of attacks that shields have stopped.</param>
    public override Task Open(Dictionary<string, object?> dictionary)
    {
        (long stolen, int held) = ((long)dictionary["stolen"]!, (int)dictionary["held"]!);
        string theft = $"{Conversion.FormatNumber(stolen)} coins stolen";
        string shields = string.Create(CultureInfo.InvariantCulture, $"{held} {(held == 1 ? "attack" : "attacks")} stopped");
        text.Text = $"{(stolen > 0 && held > 0 ? theft : "While you were away")}\n{(held > 0 ? shields : theft)}";
        return base.Open(dictionary);
    }

    protected override string GetAnswer(Dictionary<string, object?> dictionary) => "News";
}
