namespace Kestrane.Ombrix;

/// <summary>A day of the calendar with its present. It is locked until the player gets the present.</summary>
public sealed class DailyGift : MenuTab
{
    /// <summary>Shows the present. Without it, the present is a surprise.</summary>
    [SceneData] internal PrizePanel? prizePanel;

    /// <summary>Where the day's check mark starts to fly.</summary>
    [SceneData] internal Transform? localVsign;
    [SceneData] internal int dayid;

    public readonly SceneEvent OnCurrentDay = new();

    private bool isCurrentDay;

    public IReadOnlyDictionary<string, object?> Prizes { get; private set; } = new Dictionary<string, object?>();

    /// <param name="myDay">The day that is open.</param>
    public void Render(IReadOnlyDictionary<string, object?> prizes, int myDay)
    {
        Prizes = prizes;
        isCurrentDay = dayid == myDay;
        prizePanel?.Render(prizes).Forget("Showing a present of the calendar");
        Lock(dayid >= myDay);
    }

    public override void Enabled()
    {
        base.Enabled();
        (IsLocked ? OnLock : OnUnlock).Raise();
        if (isCurrentDay)
            OnCurrentDay.Raise();
    }
}
