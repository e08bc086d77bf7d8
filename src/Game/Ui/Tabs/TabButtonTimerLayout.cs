namespace Kestrane.Ombrix;

/// <summary>A tab's countdown, and those of other features beside it, each with a picture.</summary>
internal sealed class TabButtonTimerLayout : CanvasLayout<TabButtonTimer>
{
    private const float PICTURE_SIZE = 36f;

    /// <summary>Wider than a tab, as neighbouring tabs rarely have several countdowns at once.</summary>
    private const float WIDTH = 480f;

    /// <summary>Has room for a countdown that pulses.</summary>
    private const float HEIGHT = 80f;

    /// <summary>The part of the plates below the menu's edge. Without it they stand on the edge.</summary>
    private const float CUT = 11f;

    private static readonly (string Key, string Picture)[] others =
    [
        (MenuTabConstants.CHASE_TIMER, "collection"), (MenuTabConstants.BOOM_TIMER, "IslandBoom"), (MenuTabConstants.RUSH_TIMER, "raceFlag"),
        (MenuTabConstants.ANIMAL_TIMER, "paw"),
    ];

    protected override void Build(Rect root, TabButtonTimer timers)
    {
        root.Sized(WIDTH, HEIGHT);
        root.With<Mask>().Padding = new(Left: Panels.BEYOND, Right: Panels.BEYOND);
        Rect row = root.Row(gap: 4f).At(Spot.Bottom, y: -CUT);
        timers.defaultTimer = AddTimer(row);
        foreach ((string key, string picture) in others)
        {
            Timer timer = timers.timerEntries[key] = AddTimer(row);
            timer.Image(picture).Sized(PICTURE_SIZE, PICTURE_SIZE).Transform.SiblingIndex = 0;
        }
    }

    private static Timer AddTimer(Rect row)
    {
        Timer timer = row.Countdown().TakesTurns();
        timer.isBrief = true;
        return timer;
    }
}
