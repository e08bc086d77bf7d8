using System.Globalization;
using Kestrane.Tolvik;

namespace Kestrane.Ombrix;

/// <summary>Times at which the scenery is dressed up.</summary>
public sealed class EnvironmentEvents
{
    public List<EnvironmentEvent> events = [];

    /// <summary>The first one whose time it is.</summary>
    public EnvironmentEvent? FindActiveEvent(DateTimeOffset now) => events.Find(known =>
        Read(known.start_time) is { } start && Read(known.end_time) is { } end && start <= now && now < end);

    /// <summary>Null for what is no date: the others still count.</summary>
    private static DateTimeOffset? Read(string text) => DateTimeOffset.TryParseExact(
        text, Dates.SERVER_DATE_FORMAT, CultureInfo.InvariantCulture, DateTimeStyles.AssumeUniversal, out DateTimeOffset time) ? time : null;

    /// <summary>By the names of the backend.</summary>
    public sealed class EnvironmentEvent
    {
        public string start_time = "", end_time = "";

        /// <summary>Of the pieces that replace the usual ones.</summary>
        public List<string> assetsAddress = [];
    }
}
