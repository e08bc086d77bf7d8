namespace Kestrane.Server;

/// <summary>The services that every timed event needs.</summary>
internal sealed class EventFrame(EventCalendar calendar, EventContent content, TimeProvider clock)
{
    public EventCalendar Calendar => calendar;

    public EventContent Content => content;

    public DateTimeOffset Now => clock.GetUtcNow();
}
