using System.Diagnostics;

namespace Kestrane.Bench;

internal sealed class Meter : Component
{
    public static Dictionary<string, string> Options = [];
    private readonly List<double> times = [];
    private long last;
    private int frame;
    private TimeSpan cpu;

    public override void Update(float deltaTime)
    {
        long now = Stopwatch.GetTimestamp();
        if (frame == 30)
            cpu = Process.GetCurrentProcess().TotalProcessorTime;
        if (frame > 30)
            times.Add(Stopwatch.GetElapsedTime(last, now).TotalMilliseconds);
        last = now;
        if (frame == 0)
            Host.App.WindowSize = new Vector2(int.Parse(Options.GetValueOrDefault("w", "540")), int.Parse(Options.GetValueOrDefault("h", "960")));
        int frames = int.Parse(Options.GetValueOrDefault("frames", "200"));
        if (frame == frames / 2 && Options.TryGetValue("out", out string? file))
            File.WriteAllBytes(file, Host.App.Capture().ToPng());
        if (++frame < frames)
            return;

        double[] sorted = [.. times.Order()];
        Console.WriteLine($"{(Process.GetCurrentProcess().TotalProcessorTime - cpu).TotalMilliseconds / times.Count:0.0} ms of all cores a frame; {Host.App.WindowSize} mean {times.Average():0.00} ms, median {sorted[sorted.Length / 2]:0.00}, max {sorted[^1]:0.00}, {Process.GetCurrentProcess().PeakWorkingSet64 >> 20} MB");
        Host.App.Quit();
    }
}
