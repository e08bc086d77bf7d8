using System.ComponentModel;
using System.Diagnostics;

namespace Kestrane.Platform;

/// <summary>
/// Shows reminders with the desktop's own program, where there is one. They end with the game: a desktop keeps no messages for programs that
/// don't run.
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
        // Desktops that know it show the new one in place of the last of its kind.
        string kind = $"--hint=string:x-canonical-private-synchronous:furrowmint-{id}";
        try
        {
            Process.Start(new ProcessStartInfo(PROGRAM, ["--app-name=Furrowmint", kind, "--", title, text]))?.Dispose();
        }
        catch (Win32Exception)
        {
            // The program was removed since the start, so the player isn't reminded.
        }
    }
}
