namespace Kestrane.Engine;

/// <summary>What a program says that has no window yet, or none any more.</summary>
public static class Notice
{
    /// <summary>
    /// Into the terminal, and where the player has started from the desktop of Windows or macOS and sees none, into a box that
    /// stays until it is closed.
    /// </summary>
    public static void Show(string title, string text)
    {
        Console.Error.WriteLine(text);
        if (!OperatingSystem.IsLinux() && Console.IsErrorRedirected)
            SdlEvents.ShowMessage(title, text);
    }
}
