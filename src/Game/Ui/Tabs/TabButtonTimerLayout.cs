namespace Kestrane.Ombrix;

/// <summary>A tab's countdown, and those of other features beside it, each with a picture.</summary>
internal sealed class TabButtonTimerLayout : CanvasLayout<TabButtonTimer>
{
    private const float PICTURE_SIZE = 36f;

    /// <summary>Wider than a tab, as neighbouring tabs rarely have several countdowns at once.</summary>
    private const float WIDTH = 480f, HEIGHT = 56f;

    private static readonly (string Key, string Picture)[] others =
    [
        (MenuTabConstants.CHASE_TIMER, "collection"), (MenuTabConstants.BOOM_TIMER, "IslandBoom"), (MenuTabConstants.RUSH_TIMER, "raceFlag"),
        (MenuTabConstants.ANIMAL_TIMER, "paw"),
    ];

    protected override void Build(Rect root, TabButtonTimer timers)
    {
        root.Sized(WIDTH, HEIGHT);
        Rect row = root.Row(gap: 4f).At(Spot.Middle);
        timers.defaultTimer = row.Countdown().TakesTurns();
        foreach ((string key, string picture) in others)
        {
            Timer timer = timers.timerEntries[key] = row.Countdown().TakesTurns();
            timer.Image(picture).Sized(PICTURE_SIZE, PICTURE_SIZE).Transform.SiblingIndex = 0;
        }
    }
}
