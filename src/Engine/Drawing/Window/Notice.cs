namespace Kestrane.Engine;

/// <summary>Shows messages while the program has no window.</summary>
public static class Notice
{
    /// <summary>
    /// Writes to the terminal. If the game was started from the desktop of Windows or macOS, where no terminal is seen, a box shows the
    /// message too.
    /// </summary>
    public static void Show(string title, string text)
    {
        Console.Error.WriteLine(text);
        if (!OperatingSystem.IsLinux() && Console.IsErrorRedirected)
            SdlEvents.ShowMessage(title, text);
    }
}
