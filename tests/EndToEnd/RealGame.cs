using System.Diagnostics;
using System.Globalization;
using System.Reflection;

namespace Kestrane.EndToEnd;

/// <summary>
/// The program as a player starts it, on the real screen and with the real pointer. The tests read its log to see what it does.
/// </summary>
internal sealed class RealGame : IDisposable
{
    private const int PATIENCE_SECONDS = 300;
    private const int ANSWER_SECONDS = 3;

    private readonly Process process;
    private readonly Task<string> errors;
    private readonly string log;
    private readonly long logStart;
    private nint window;

    /// <param name="isFirstStep">Whether a new player begins with the tutorial; otherwise right after it.</param>
    public RealGame(string dataFolder, bool isFirstStep = false)
    {
        string program = typeof(RealGame).Assembly.GetCustomAttributes<AssemblyMetadataAttribute>()
            .Single(data => data.Key == "Program").Value!;
        log = Path.Combine(dataFolder, "log.txt");
        logStart = File.Exists(log) ? new FileInfo(log).Length : 0;
        string[] past = File.Exists(log) || isFirstStep ? [] : ["--dev", "level=1"];
        process = Process.Start(new ProcessStartInfo(program, ["--data", dataFolder, "--size", "540x960", .. past])
        {
            RedirectStandardError = true
        })!;
        errors = process.StandardError.ReadToEndAsync();
    }

    public int Id => process.Id;

    /// <summary>The lines that the game has written to its log since this start.</summary>
    public string Log
    {
        get
        {
            if (!File.Exists(log))
                return "";

            using var stream = new FileStream(log, FileMode.Open, FileAccess.Read, FileShare.ReadWrite);
            stream.Position = Math.Min(logStart, stream.Length);
            return new StreamReader(stream).ReadToEnd();
        }
    }

    public void WaitForWindow() => WaitFor("the window", () =>
    {
        (_, string found) = TryRun("search", "--onlyvisible", "--pid", $"{Id}");
        return nint.TryParse(found.Split('\n')[0], CultureInfo.InvariantCulture, out window);
    });

    /// <summary>Waits until the first board is shown and takes presses.</summary>
    public void WaitForBoard() => WaitFor("the board", () => Log.Contains("Phases of the start", StringComparison.Ordinal));

    /// <summary>
    /// Presses the middle of the pixels with that colour in a part of the window, which is given in hundredths of its size.
    /// </summary>
    public void Press(string what, (int X, int Y, int Width, int Height) part, Func<int, int, int, bool> isColor, int milliseconds = 0) =>
        WaitFor(what, () => PressIfThere(part, isColor, milliseconds));

    public bool PressIfThere((int X, int Y, int Width, int Height) part, Func<int, int, int, bool> isColor, int milliseconds)
    {
        if (Find(part, isColor) is not { } place)
            return false;

        Run("mousemove", "--window", $"{window}", $"{place.X}", $"{place.Y}");
        X11.HoldMouse(true);
        Wait(milliseconds);
        X11.HoldMouse(false);
        return true;
    }

    /// <summary>Presses again if nothing has happened, because the button may have been disabled.</summary>
    public void PressUntil(
        string what, (int X, int Y, int Width, int Height) part, Func<int, int, int, bool> isColor, int milliseconds, Func<bool> isDone) =>
        PressUntil(what, part, isColor, [milliseconds], isDone);

    /// <param name="milliseconds">How long to hold the button, for one attempt after the other.</param>
    public void PressUntil(
        string what, (int X, int Y, int Width, int Height) part, Func<int, int, int, bool> isColor, int[] milliseconds, Func<bool> isDone)
    {
        long start = Stopwatch.GetTimestamp();
        for (int tries = 0; !isDone(); tries++)
        {
            if (Stopwatch.GetElapsedTime(start).TotalSeconds > PATIENCE_SECONDS)
                throw new TimeoutException($"Pressed {what} in vain.\n{Log}");

            // The last press may have worked and covered the button before its result can be seen.
            WaitFor(what, () => isDone() || PressIfThere(part, isColor, milliseconds[tries % milliseconds.Length]));
            for (long pressed = Stopwatch.GetTimestamp(); !isDone() && Stopwatch.GetElapsedTime(pressed).TotalSeconds < ANSWER_SECONDS;)
                Wait(50);
        }
    }

    public (int X, int Y)? Find((int X, int Y, int Width, int Height) part, Func<int, int, int, bool> isColor)
    {
        (int width, int height) = GetSize();
        int left = width * part.X / 100, top = height * part.Y / 100;
        Pixels seen = X11.Capture(window, left, top, width * part.Width / 100, height * part.Height / 100);
        return seen.Find(isColor) is { } place ? (left + place.X, top + place.Y) : null;
    }

    public void Resize(int width, int height)
    {
        Run("windowsize", $"{window}", $"{width}", $"{height}");
        WaitFor("the new size", () => GetSize() == (width, height));
    }

    /// <summary>Closes the box with which the game says that another one is running.</summary>
    /// <param name="key">The key to press. Without one, the box's cross is.</param>
    public void CloseNotice(RealGame running, string? key)
    {
        string? box = null;
        WaitFor("the box", () => (box = ListWindows().FirstOrDefault(id =>
            id != $"{running.window}" && TryRun("getwindowname", id).Answer == "Furrowmint")) != null);
        if (key is null)
            X11.AskToClose(nint.Parse(box!, CultureInfo.InvariantCulture));
        else
            Run("mousemove", "--window", box!, "100", "100", "key", key);
    }

    /// <summary>Closes the window, and returns the program's exit code.</summary>
    public int Close()
    {
        X11.AskToClose(window);
        return WaitForEnd().ExitCode;
    }

    public (int ExitCode, string Errors) WaitForEnd()
    {
        // The errors end only with the last program that the game has started.
        var patience = TimeSpan.FromSeconds(PATIENCE_SECONDS);
        if (!process.WaitForExit(patience) || !errors.Wait(patience))
            throw new TimeoutException($"The game doesn't end.\n{Log}");

        return (process.ExitCode, errors.GetAwaiter().GetResult());
    }

    public void WaitFor(string what, Func<bool> condition)
    {
        for (long start = Stopwatch.GetTimestamp(); !condition(); Wait(50))
        {
            if (process.HasExited || Stopwatch.GetElapsedTime(start).TotalSeconds > PATIENCE_SECONDS)
                throw new TimeoutException($"Waited in vain for {what}.\n{Log}");
        }
    }

    public void Dispose()
    {
        if (!process.HasExited)
            process.Kill(entireProcessTree: true);

        process.Dispose();
    }

    private (int Width, int Height) GetSize()
    {
        Dictionary<string, string> geometry = Run("getwindowgeometry", "--shell", $"{window}").Split('\n')
            .Select(line => line.Split('=')).ToDictionary(pair => pair[0], pair => pair[1]);
        return (int.Parse(geometry["WIDTH"], CultureInfo.InvariantCulture), int.Parse(geometry["HEIGHT"], CultureInfo.InvariantCulture));
    }

    private static string[] ListWindows() =>
        TryRun("search", "--onlyvisible", "--class", "").Answer.Split('\n', StringSplitOptions.RemoveEmptyEntries);

    private static string Run(params string[] arguments) => TryRun(arguments) is (0, var answer)
        ? answer
        : throw new InvalidOperationException($"xdotool {string.Join(' ', arguments)} failed.");

    private static (int ExitCode, string Answer) TryRun(params string[] arguments)
    {
        using Process xdotool = Process.Start(new ProcessStartInfo("xdotool", arguments) { RedirectStandardOutput = true })!;
        string answer = xdotool.StandardOutput.ReadToEnd().Trim();
        xdotool.WaitForExit();
        return (xdotool.ExitCode, answer);
    }

    private static void Wait(int milliseconds) => Task.Delay(TimeSpan.FromMilliseconds(milliseconds), TimeProvider.System).GetAwaiter().GetResult();
}
