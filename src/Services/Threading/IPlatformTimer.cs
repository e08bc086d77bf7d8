namespace Jorn.Threading;

/// <summary>Raises an event at regular intervals, once it is started.</summary>
public interface IPlatformTimer : IDisposable
{
    /// <summary>Whether the timer continues after the first interval.</summary>
    bool AutoReset { get; set; }

    /// <summary>The interval in milliseconds.</summary>
    double Interval { get; set; }

    event Action? Elapsed;

    void Start();
    void Stop();
}
