using Kestrane.Ombrix;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>
/// An event whose scene has a wheel, as the main board sees it: treasures on pillars bring spins, and the badge leads to the scene in which
/// they are played.
/// </summary>
/// <param name="name">The name of the event's views on the board, and of its table of reports.</param>
public abstract class WheelEvent<T>(EventFrame frame, string liveopsId, string name)
    : BarEvent<T>(frame, liveopsId), IVirtualCurrencyHandler, IBucketItemHandler
    where T : BarLiveopsEvent<T>, new()
{
    private bool isLoginReported;

    public override string[] BucketItemIds { get; } = [.. ((string[])["small", "medium", "large"]).Select(size => $"{name}_collectable_{size}")];

    protected abstract string SceneId { get; }
    protected string Table => name;
    protected TournamentBadge WheelBadge { get; private set; } = null!;
    protected override bool HasMark => true;

    internal abstract void Send(string report, params IEnumerable<(string Key, object? Value)> details);

    protected override void Bind(Router router)
    {
        Badge = WheelBadge = AddBadge(router, Place.Left1, $"{name}Badge");
        router.prizeGranter.Add(CurrencyItemId, $"{name}Spins", CurrencyItemId, WheelBadge.Counter!);
        router.transitions.transitionCanvasContainer.AddClouds(CurrencyItemId, SceneId);
    }

    protected virtual TournamentBadge AddBadge(Router router, Place place, string badge) =>
        router.Put(place, badge, new TournamentBadgeLayout(CurrencyItemId, LiveopsID, PointsId));

    protected override void Show()
    {
        base.Show();
        Bar!.OnBarEnded += (_, _) => SendWithBar("bar_completed");
        Bar.OnNewBarStarted += (_, _, _) => SendWithBar("new_bar_started");
        Bar.OnGaePrizeGrantStart += (_, _, _, _) => SendWithBar("bar_reward_collected");
    }

    protected override void Open(bool isFirstTime)
    {
        if (isFirstTime)
            Send($"{name}_event_joined");
        ReportLogin();
    }

    protected void ReportLogin()
    {
        if (isLoginReported)
            return;

        isLoginReported = true;
        SendLoginStatus();
    }

    /// <summary>Reports the player's progress, once after each start of the game.</summary>
    protected abstract void SendLoginStatus();

    protected override Task Prepare(string source, int points)
    {
        SendWithBar($"{name}_pillar_collected", ("points_collected", points));
        return Task.CompletedTask;
    }

    protected void SendWithBar(string report, params IEnumerable<(string Key, object? Value)> details)
    {
        MissionHandler points = Event!.GaeBase;
        Send(report,
        [
            ("current_bar", points.Mission), ("current_bar_value", points.Score), ("current_bar_size", points.CurrentMission.goal),
            ("bar_reward", Bar == null ? null : RewardsJson.ConvertToRewardsJson(Bar.GetGaeMissionBundlePrize(points.CurrentMission))), .. details,
        ]);
    }
}
