using Kestrane.Tolvik;

namespace Kestrane.Ombrix;

/// <summary>Times at which the scenery is dressed up.</summary>
public sealed class EnvironmentEvents
{
    public List<EnvironmentEvent> events = [];

    /// <summary>The first one whose time it is. What has no dates is passed over.</summary>
    public EnvironmentEvent? FindActiveEvent(DateTimeOffset now) => events.Find(known =>
        Dates.FindServerDate(known.start_time) is { } start && Dates.FindServerDate(known.end_time) is { } end && start <= now && now < end);

    /// <summary>By the names of the backend.</summary>
    public sealed class EnvironmentEvent
    {
        public string start_time = "", end_time = "";

        /// <summary>The addresses of the pieces that replace the usual ones.</summary>
        public List<string> assetsAddress = [];
    }
}
