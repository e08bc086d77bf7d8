using Kestrane.Ombrix;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>The booster that multiplies the points on the mission bar for a while. The bar shows its time.</summary>
internal sealed class BarBreaker : IFeature, IGameBooster, IDisposable
{
    private readonly GAEEventManager missionBar;
    private readonly Player player;
    private GameBoosterDataWrapper? data;

    /// <summary>Counts down even while there is no bar to show the time.</summary>
    private Ombrix.Timer timer = null!;

    public BarBreaker(GAEEventManager missionBar, Player player)
    {
        (this.missionBar, this.player) = (missionBar, player);
        missionBar.OnAvailable += Apply;
    }

    public event Action? OnOpenBoosterPopup, OnBoosterTimerEnded;

    public string BoosterName => BoosterIds.BarBreaker;
    public bool IsUseful => missionBar.IsEventActive;
    public IEnumerable<Dictionary<string, object?>>? Images => missionBar.Images;

    public void OnSceneLoaded(Router router)
    {
        GaeBar bar = router.Find<GaeBar>("gaeBar")!;
        bar.OnOpenBoosterPopup += () => OnOpenBoosterPopup.Raise();
        timer = router.Add<Ombrix.Timer>("BarBreakerTimer");
        timer.OnTimerFinish.Add(() => OnBoosterTimerEnded.Raise());
    }

    public void ActivateBooster(GameBoosterDataWrapper data)
    {
        this.data = data;
        timer.StartTimer((int)data.ConvertToDictionary(player.ServerTime, BoosterName)["seconds_remaining"]!);
        Apply();
    }

    public void DeactivateBooster()
    {
        data = null;
        timer.StopTimer(hideTimer: true);
        missionBar.DeactivateBooster();
    }

    public void Dispose() => missionBar.OnAvailable -= Apply;

    /// <summary>Applies the booster to a bar that starts while it runs.</summary>
    private void Apply(string currency = "")
    {
        if (data?.ConvertToDictionary(player.ServerTime, BoosterName) is { Count: > 0 } booster && (int)booster["seconds_remaining"]! > 0)
            missionBar.ActivateBooster((int)booster["multiplier"]!, (int)booster["seconds_remaining"]!, (int)booster["duration"]!);
    }
}
