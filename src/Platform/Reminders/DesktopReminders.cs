using System.ComponentModel;
using System.Diagnostics;

namespace Kestrane.Platform;

/// <summary>
/// Shows reminders with the desktop's notification program, if it is installed. Reminders are dropped when the game ends, because desktops
/// don't store them for programs that aren't running.
/// </summary>
public sealed class DesktopReminders(TimeProvider time) : IReminders
{
    private const string PROGRAM = "notify-send";

    private readonly Dictionary<int, ITimer> waiting = [];

    public bool IsSupported { get; } = OperatingSystem.IsLinux() && (Environment.GetEnvironmentVariable("PATH") ?? "")
        .Split(Path.PathSeparator).Any(folder => File.Exists(Path.Combine(folder, PROGRAM)));

    /// <summary>Desktops don't ask for permission.</summary>
    public bool IsAllowed => true;

    public void AskToBeAllowed() { }

    public void Schedule(int id, string title, string text, TimeSpan after)
    {
        lock (waiting)
        {
            Cancel(id);
            waiting[id] = time.CreateTimer(_ => Say(id, title, text), null, after, Timeout.InfiniteTimeSpan);
        }
    }

    public void Cancel(int id)
    {
        lock (waiting)
        {
            if (waiting.Remove(id, out ITimer? timer))
                timer.Dispose();
        }
    }

    private static void Say(int id, string title, string text)
    {
        // With this hint, desktops that support it replace the last notification with the same id.
        string kind = $"--hint=string:x-canonical-private-synchronous:furrowmint-{id}";
        try
        {
            Process.Start(new ProcessStartInfo(PROGRAM, ["--app-name=Furrowmint", kind, "--", title, text]))?.Dispose();
        }
        catch (Win32Exception)
        {
            // The program was removed after the game's start, so the reminder is dropped.
        }
    }
}
