using Kestrane.Ombrix;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>
/// The mission bar over the board: treasures and raids bring points, and points bring prizes. The first run is individual for each player;
/// after that, a new one begins each week.
/// </summary>
public sealed partial class GAEEventManager : BarEvent<Gae>, IFeature, IVirtualCurrencyHandler, ISocialRewardGranter, IUnlockableManager
{
    private const string GAE_LIVEOPS_ID = "Gae";
    private const string TUTORIAL_GAE_LIVEOPS_ID = "TutorialGae";
    private const string GAE_CURRENCY = Currencies.GAE_POINTS;
    private const string GAE_UNLOCKED_KEY = "gae_unlocked";

    private static readonly string[] GaeCollectableIds =
        ["gae_collectable_single", "gae_collectable_small", "gae_collectable_medium", "gae_collectable_large"];
    private static readonly string[] TutorialGaeCollectableIds =
        ["tutorial_gae_collectable_small", "tutorial_gae_collectable_medium", "tutorial_gae_collectable_large"];

    private readonly Tolvik.Game game;
    private GaeBar view = null!;

    public GAEEventManager(EventFrame frame, Tolvik.Game game) : base(frame, GAE_LIVEOPS_ID)
    {
        this.game = game;
        Parts =
        [
            new GaeBucketItemHandler(this, GAE_LIVEOPS_ID, GaeCollectableIds),
            new GaeBucketItemHandler(this, TUTORIAL_GAE_LIVEOPS_ID, TutorialGaeCollectableIds),
        ];
        frame.Turns.OnAnswered += TakeExtraReward;
    }

    public IReadOnlyList<object> Parts { get; }
    public override string CurrencyItemId => GAE_CURRENCY;
    public UnlockId UnlockId => UnlockId.Gae;
    public string UnlockPlayerPrefsKey => GAE_UNLOCKED_KEY;

    public bool HasIntroPopup => ShowEntryPopup();

    /// <summary>The treasures that bring points in the current run.</summary>
    public override string[] BucketItemIds => LiveopsID == TUTORIAL_GAE_LIVEOPS_ID ? TutorialGaeCollectableIds : GaeCollectableIds;

    protected override string PointsId => GAE_CURRENCY;
    protected override string TreasurePicture => "corn";
    protected override string ConfigurationName => GAE_LIVEOPS_ID;
    protected override GaeBar BarView => view;

    string IFeature.InitPhase => "gaeEventManager.Init";

    void IFeature.Init() => ToggleTutorialGae(Player.UseTutorialGae);

    public bool IsAvailable(string liveopsId) => liveopsId == LiveopsID && IsAvailable();

    public override List<string> GetInactiveCollectables()
    {
        IEnumerable<string> all = GaeCollectableIds.Concat(TutorialGaeCollectableIds);
        return [.. IsAvailable() ? all.Except((Event!.GaeBase.RewardedFrom ?? []).Select(source => source.id!)) : all];
    }

    public override void Dispose()
    {
        Frame.Turns.OnAnswered -= TakeExtraReward;
        base.Dispose();
    }

    /// <summary>Starts the countdown of the first bar when the player reaches its level.</summary>
    public override void LevelChanged(bool unlockManagerIsActive)
    {
        if (Event is { IsLocked: true } first && LiveopsID == TUTORIAL_GAE_LIVEOPS_ID && Player.GetLevel() >= first.StartingLevelAvailable)
        {
            first.SetTutorialEndDate(Player.ServerTime);
            UpdateTimer(Player.ServerTime);
        }

        base.LevelChanged(unlockManagerIsActive);
    }

    public Task GrantSocialReward(Raid raid) => GrantPoints(
        raid.FindRewardType().ToString(), new() { is_granted = raid.isGaeGranted, bundles = [.. raid.gaePrizeBundles], points = raid.gaePoints },
        Configuration.SecondsAfterRaid);

    protected override void Bind(Router router)
    {
        Badge = view = router.Put(Place.Bar, "gaeBar", new GaeBarLayout("Gold", "corn"));
        BindExtraReward(router);
    }

    /// <summary>Rejects a first bar whose time is up, and switches to the weekly bar.</summary>
    protected override bool IsWanted(Gae found)
    {
        if (LiveopsID != TUTORIAL_GAE_LIVEOPS_ID || found.SecondsRemaining > 0)
            return true;

        ToggleTutorialGae(isTutorial: false);
        return false;
    }

    protected override void Show()
    {
        // The opening animation is only for players who reach the bar's level while playing.
        if (!Event!.IsLocked)
            Frame.Preferences.SetInt(GAE_UNLOCKED_KEY, 1);

        base.Show();
        FollowBar(Bar!);
        ResumeExtraReward();
    }

    protected override void Open(bool isFirstTime)
    {
        if (isFirstTime)
            SendEvent(ANALYTICS_PLAYER_JOINED_GAE);
    }

    protected override void End()
    {
        // As long as the first bar is locked, the server announces it again.
        if (!Event!.IsLocked && Event.GetSecondsRemaining(Player.ServerTime) <= 1)
            ToggleTutorialGae(isTutorial: false);
        StopExtraReward();

        // The next bar shows the booster again if it still runs by then.
        view.GameBooster!.SetActive(false);
        base.End();
    }

    protected override async Task Prepare(string source, int points)
    {
        if (!WasUnlockedInView())
            await Unlock();

        ReportPoints(points, source);
    }

    protected override void RenderBadge()
    {
        if (Bar != null)
            OpenGaeBar().Forget("Showing the mission bar");
    }

    protected override void HideBadge() => view.Close();

    private void ToggleTutorialGae(bool isTutorial) => LiveopsID = isTutorial ? TUTORIAL_GAE_LIVEOPS_ID : GAE_LIVEOPS_ID;

    private bool WasUnlockedInView() => Frame.Preferences.GetInt(GAE_UNLOCKED_KEY) == 1;

    private async Task OpenGaeBar()
    {
        GaeBarHandler bar = Bar!;
        await bar.WhenIdle;
        bool isLocked = !WasUnlockedInView();
        if (bar == Bar)
        {
            await view.Render(
                bar.FillGaeDataForGaeBar(), Event!.GaeBase.Score, isLocked ? null : Timer, isReloaded: false, isWithDelay: false, isLocked);
        }
    }
}
