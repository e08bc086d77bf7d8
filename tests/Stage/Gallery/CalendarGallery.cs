/*
 * Fixes the day and the seconds after the tap for each calendar page. The base draws nothing
 * itself: Build copies both values into CalendarMoment, whose GetReady opens the calendar, clicks
 * its button and waits that long.
 */
namespace Kestrane.Stage;

internal abstract class CalendarGallery(int day, float secondsAfterTap) : CanvasLayout<CalendarMoment>
{
    protected override void Build(Rect root, CalendarMoment view) => (view.day, view.secondsAfterTap) = (day, secondsAfterTap);
}

[Asset("calendarOpening", Label = "Gallery")]
internal sealed class CalendarOpening() : CalendarGallery(day: 5, 0.25f);

[Asset("calendarFlying", Label = "Gallery")]
internal sealed class CalendarFlying() : CalendarGallery(day: 5, 0.85f);

[Asset("calendarLastDay", Label = "Gallery")]
internal sealed class CalendarLastDay() : CalendarGallery(day: 7, 1.6f);

[Asset("calendarTaken", Label = "Gallery")]
internal sealed class CalendarTaken() : CalendarGallery(day: 5, 2.1f);
