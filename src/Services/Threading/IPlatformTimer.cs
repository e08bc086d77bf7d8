namespace Jorn.Threading;

/// <summary>Ticks again and again once it is started.</summary>
public interface IPlatformTimer : IDisposable
{
    /// <summary>Otherwise it stops after one tick.</summary>
    bool AutoReset { get; set; }

    /// <summary>In milliseconds.</summary>
    double Interval { get; set; }

    event Action? Elapsed;

    void Start();
    void Stop();
}
