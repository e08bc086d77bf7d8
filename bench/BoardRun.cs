using System.Diagnostics;
using System.Text;
using Kestrane.Stage;
using Kestrane.Tarnhold;

namespace Kestrane.Bench;

/// <summary>Plays the board in the real window, or under a virtual screen on a machine without one.</summary>
internal static class BoardRun
{
    /// <summary>Measures a run in a separate process.</summary>
    /// <param name="isDrawn">
    /// If false, the graphics driver accepts all commands but draws nothing. It then also runs without its own thread, because with that
    /// thread it never frees a replaced buffer, and most of a frame's time would go into finding new memory.
    /// </param>
    public static Figures Start(string arguments, bool isDrawn = true)
    {
        string bench = Environment.ProcessPath!;
        bool hasDisplay = !OperatingSystem.IsLinux() || Environment.GetEnvironmentVariable("DISPLAY") is { Length: > 0 };
        ProcessStartInfo start = new(hasDisplay ? bench : "xvfb-run") { RedirectStandardOutput = true, RedirectStandardError = true };
        if (!hasDisplay)
            foreach (string option in new[] { "-a", "-s", "-screen 0 1400x2000x24", bench })
                start.ArgumentList.Add(option);
        foreach (string argument in arguments.Split(' '))
            start.ArgumentList.Add(argument);
        if (!isDrawn)
            (start.Environment["GALLIUM_NOOP"], start.Environment["GALLIUM_THREAD"]) = ("1", "0");

        using Process run = Process.Start(start)!;
        StringBuilder errors = new();
        run.ErrorDataReceived += (_, line) => errors.AppendLine(line.Data);
        run.BeginErrorReadLine();
        string output = run.StandardOutput.ReadToEnd();
        run.WaitForExit();
        return new Figures(output + errors);
    }

    /// <param name="arguments">
    /// <c>frames=400 width=540 height=960 rate=60 film=yes rests=yes capture=board.png view=partnersLobby</c>. In a film, each picture is a
    /// sixtieth of a second of game time after the last one, however long it takes to draw, and no time goes by in waiting for the next
    /// one.
    /// </param>
    public static void Run(string[] arguments)
    {
        RunOptions options = new(arguments);
        string folder = Path.Combine(Path.GetTempPath(), $"bench-{Environment.ProcessId}");
        TimeProvider time = options.GetText("film") is null ? TimeProvider.System : Meter.Film = new FilmTime();
        using (GameHost host = new(typeof(BoardScene).Assembly, folder, time))
        {
            host.OnError += static (what, error) => Console.Error.WriteLine($"{what} {error}");
            host.Assets.AddClasses(typeof(GamePlayManager).Assembly);
            if (options.GetText("view") != null)
                host.Assets.AddClasses(typeof(ITakesItsTime).Assembly);
            host.App.HasVerticalSync = false;
            host.App.TargetFrameRate = (int)options.GetNumber("rate", 1000f);
            host.App.WindowSize = new Vector2(options.GetNumber("width", 540f), options.GetNumber("height", 960f));
            Meter.Options = options;
            host.Run(options.GetText("view") == null ? "Board" : "View");
        }

        Directory.Delete(folder, recursive: true);
    }
}
