using Kestrane.Tolvik;

namespace Kestrane.Ombrix;

/// <summary>The special events during which the scenery is decorated.</summary>
public sealed class EnvironmentEvents
{
    public List<EnvironmentEvent> events = [];

    /// <summary>Returns the first event that is running. Events without valid dates are ignored.</summary>
    public EnvironmentEvent? FindActiveEvent(DateTimeOffset now) => events.Find(known =>
        Dates.FindServerDate(known.start_time) is { } start && Dates.FindServerDate(known.end_time) is { } end && start <= now && now < end);

    /// <summary>The members have the names of the server's fields.</summary>
    public sealed class EnvironmentEvent
    {
        public string start_time = "", end_time = "";

        /// <summary>The addresses of the pieces that replace the usual ones.</summary>
        public List<string> assetsAddress = [];
    }
}
