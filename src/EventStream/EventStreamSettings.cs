namespace Jorn.Events;

/// <summary>Switches that can be thrown at any time.</summary>
public sealed class EventStreamSettings
{
    public bool IsEnabled { get; set; } = true;

    /// <summary>False sends all events of a catalogue, whatever share of users they are meant for.</summary>
    public bool IsSamplingEnabled { get; set; } = true;
}
