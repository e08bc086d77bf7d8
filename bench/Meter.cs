using System.Diagnostics;

namespace Kestrane.Bench;

/// <summary>Measures from one frame to the next, prints what it found, and ends the game.</summary>
internal sealed class Meter : Component
{
    /// <summary>Until then code is still compiled and art painted.</summary>
    private const int WARM_UP = 150;

    private readonly List<double> times = new(10_000);
    private int frame;
    private long last, bytes, allocated;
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
        if (frame > WARM_UP)
        {
            times.Add(Stopwatch.GetElapsedTime(last, now).TotalMilliseconds);
            allocated += allBytes - bytes;
        }

        if (frame == WARM_UP)
            processorTime = ReadProcessorTime();
        if (++frame >= Options.GetNumber("frames", 400f))
            End();

        last = Stopwatch.GetTimestamp();
        bytes = GC.GetAllocatedBytesForCurrentThread();
    }

    private void End()
    {
        using Process process = Process.GetCurrentProcess();
        if (times.Count > 0)
        {
            Figures.Print("mean", times.Average());
            Figures.Print("slowest", times.Max());
            Figures.Print("allocated", (double)allocated / times.Count);
            Figures.Print("processor", (ReadProcessorTime() - processorTime).TotalMilliseconds / times.Count);
        }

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
