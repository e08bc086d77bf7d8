namespace Jorn.Events;

/// <summary>Settings of a stream that can be changed at any time.</summary>
public sealed class EventStreamSettings
{
    public bool IsEnabled { get; set; } = true;

    /// <summary>Whether events are sent only by the percentage of users in the catalogue. If false, all users send all events.</summary>
    public bool IsSamplingEnabled { get; set; } = true;
}
