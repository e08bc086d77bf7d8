using System.Diagnostics;

namespace Kestrane.Bench;

/// <summary>Measures from one frame to the next, prints what it found, and ends the game.</summary>
internal sealed class Meter : Component
{
    /// <summary>So long, code is still being compiled and art painted.</summary>
    private const float WARM_UP_SECONDS = 3f;

    private readonly List<double> times = new(10_000), works = new(10_000);
    private bool isWarm;
    private long last, bytes, allocated;
    private double work;
    private TimeSpan processorTime;

    public static RunOptions Options { get; set; } = new([]);

    public override void Created()
    {
        using Process process = Process.GetCurrentProcess();
        Figures.Print("start", (Clock.Provider.GetUtcNow() - process.StartTime.ToUniversalTime()).TotalMilliseconds);
    }

    public override void Update(float deltaTime)
    {
        long now = Stopwatch.GetTimestamp(), allBytes = GC.GetAllocatedBytesForCurrentThread();
        double allWork = ThreadClock.Milliseconds;
        if (isWarm)
        {
            times.Add(Stopwatch.GetElapsedTime(last, now).TotalMilliseconds);
            works.Add(allWork - work);
            allocated += allBytes - bytes;
        }
        else if (Clock.RealTime > WARM_UP_SECONDS)
        {
            isWarm = true;
            processorTime = ReadProcessorTime();
        }

        if (times.Count >= Options.GetNumber("frames", 400f))
            End();

        last = Stopwatch.GetTimestamp();
        work = ThreadClock.Milliseconds;
        bytes = GC.GetAllocatedBytesForCurrentThread();
    }

    private void End()
    {
        using Process process = Process.GetCurrentProcess();
        Figures.Print("mean", times.Average());
        Figures.Print("work", works.Average());
        Figures.Print("slowest", works.Max());
        Figures.Print("allocated", (double)allocated / times.Count);
        Figures.Print("processor", (ReadProcessorTime() - processorTime).TotalMilliseconds / times.Count);
        Figures.Print("memory", process.PeakWorkingSet64 / 1024.0 / 1024.0);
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
