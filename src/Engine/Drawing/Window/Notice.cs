using System.Text.RegularExpressions;

namespace Kestrane.Engine;

/// <summary>Shows messages while the program has no window.</summary>
public static partial class Notice
{
    /// <summary>
    /// Writes to the terminal. If the game was started from the desktop, where no terminal is seen, a box shows the message too, and this returns
    /// when the player has closed it.
    /// </summary>
    public static void Show(Assembly game, string title, string text, NoticeStyle style)
    {
        Terminal.Write(text);
        if (Console.IsErrorRedirected && !(OperatingSystem.IsLinux() && TryShowOwn(game, title, text, style)))
            SdlEvents.ShowMessage(title, OperatingSystem.IsLinux() ? LongLine().Replace(text, "$1\n").TrimEnd() : text);
    }

    /// <summary>The system's own box on Linux needs fonts that many desktops lack, and then isn't seen at all.</summary>
    private static bool TryShowOwn(Assembly game, string title, string text, NoticeStyle style)
    {
        try
        {
            return SdlEvents.ShowUntilClosed(title, height => new NoticePainter(Assets.FindFolder(game), style, height).Paint(text));
        }
        catch (IOException)
        {
            // Files of the game are missing, which may be just what has to be told.
            return false;
        }
    }

    /// <summary>Boxes on Linux are as wide as their longest line.</summary>
    [GeneratedRegex("(.{1,80})(?: |$)")]
    private static partial Regex LongLine();
}
