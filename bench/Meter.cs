/*
 * Collects the time, work and allocations of each frame once Begin is called, and stops after the
 * number of frames in Options. Update compares the current readings with those that Remember
 * stored at the end of the previous call. End then prints averages and extremes and quits the
 * game. Options and Film are static, so they apply to all meters in the process.
 */
using System.Diagnostics;
using Kestrane.Stage;

namespace Kestrane.Bench;

/// <summary>Measures the time between frames, prints the figures, and ends the game.</summary>
internal sealed class Meter : Component
{
    /// <summary>
    /// The room is reserved in advance, because a list that grows during the measurement would add
    /// its own allocations to the figures.
    /// </summary>
    private readonly List<double> times = new(10_000), works = new(10_000);
    private readonly List<long> allocated = new(10_000);
    private bool isRunning;
    private long last, bytes;
    private double work;
    private TimeSpan processorTime;

    public static RunOptions Options { get; set; } = new([]);
    public static FilmTime? Film { get; set; }

    public void Begin()
    {
        processorTime = ReadProcessorTime();
        isRunning = true;
        Remember();
    }

    public override void Update(float deltaTime)
    {
        // The film moves on even before Begin, so that the game's time passes while nothing is
        // measured yet.
        Film?.NextFrame();
        if (!isRunning)
            return;

        long now = Stopwatch.GetTimestamp(), allBytes = GC.GetAllocatedBytesForCurrentThread();
        times.Add(Stopwatch.GetElapsedTime(last, now).TotalMilliseconds);
        works.Add(ThreadClock.Milliseconds - work);
        allocated.Add(allBytes - bytes);
        if (times.Count >= Options.GetNumber("frames", 400f))
            End();

        // Reads everything afresh as the last step, so that the meter's own bookkeeping above
        // isn't charged to the next frame.
        Remember();
    }

    private void Remember()
    {
        last = Stopwatch.GetTimestamp();
        work = ThreadClock.Milliseconds;
        bytes = GC.GetAllocatedBytesForCurrentThread();
    }

    private void End()
    {
        isRunning = false;
        using Process process = Process.GetCurrentProcess();
        Figures.Print("mean", times.Average());
        Figures.Print("work", works.Average());
        Figures.Print("slowest", times.Max());
        Figures.Print("allocated", allocated.Average());

        // The median leaves out the frames in which countdowns write their new text, which is once a second.
        Figures.Print("allocatedMostly", allocated.Order().ElementAt(allocated.Count / 2));
        // Covers all threads of the process since Begin, unlike "work", and is spread evenly over
        // the frames.
        Figures.Print("processor", (ReadProcessorTime() - processorTime).TotalMilliseconds / times.Count);
        Figures.Print("memory", process.PeakWorkingSet64 / 1024.0 / 1024.0);
        // The picture is taken after the figures are printed, so its memory doesn't count towards
        // the peak.
        if (Options.GetText("capture") is { } file)
            File.WriteAllBytes(file, Host.App.Capture().ToPng());
        Host.App.Quit();
    }

    private static TimeSpan ReadProcessorTime()
    {
        using Process process = Process.GetCurrentProcess();
        return process.TotalProcessorTime;
    }
}
