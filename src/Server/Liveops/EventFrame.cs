namespace Kestrane.Server;

/// <summary>What every timed event works with.</summary>
internal sealed class EventFrame(EventCalendar calendar, EventContent content, TimeProvider clock)
{
    public EventCalendar Calendar => calendar;

    public EventContent Content => content;

    public DateTimeOffset Now => clock.GetUtcNow();
}
