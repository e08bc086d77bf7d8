using System.Text.RegularExpressions;

namespace Kestrane.Engine;

/// <summary>Shows messages while the program has no window.</summary>
public static partial class Notice
{
    /// <summary>
    /// Writes to the terminal. If the game was started from the desktop, where no terminal is seen, a box shows the message too, and this returns
    /// when the player has closed it.
    /// </summary>
    public static void Show(string title, string text)
    {
        Terminal.Write(text);
        if (Console.IsErrorRedirected)
            SdlEvents.ShowMessage(title, OperatingSystem.IsLinux() ? LongLine().Replace(text, "$1\n").TrimEnd() : text);
    }

    /// <summary>Boxes on Linux are as wide as their longest line.</summary>
    [GeneratedRegex("(.{1,80})(?: |$)")]
    private static partial Regex LongLine();
}
