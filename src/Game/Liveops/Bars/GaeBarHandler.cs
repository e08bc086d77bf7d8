using Kestrane.Ombrix;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>
/// Gives points to a bar, one grant after the other: the bar fills from stop to stop, and the player takes the prizes that it has
/// reached. The server has counted and paid the same already.
/// </summary>
public sealed partial class GaeBarHandler : IDisposable
{
    /// <summary>How long a turn's call may take before the player sees that the game waits for it.</summary>
    private const float TURN_GRACE_SECONDS = 0.5f;

    private readonly GaeBars bars;
    private readonly BarOwner? owner;
    private readonly MissionHandler gaeBase;
    private readonly PrizeGranter? prizeGranter;
    private readonly Turnstile turns = new();
    private GaeBar? gaeBar, popupGaeBar;
    private TaskCompletionSource? grantGaeTask;

    internal GaeBarHandler(
        GaeBars bars, BarOwner owner, MissionHandler gaeBase, GaeBar gaeBar, PrizeGranter prizeGranter, GaeBar? popupGaeBar)
    {
        (this.bars, this.owner, this.gaeBase, this.gaeBar) = (bars, owner, gaeBase, gaeBar);
        (this.prizeGranter, this.popupGaeBar) = (prizeGranter, popupGaeBar);
        bars.Catalog.OnUnavailableVC += HandleUnavailableVC;
        bars.Catalog.OnAvailableVC += HandleAvailableVC;
        Listen();
    }

    internal GaeBarHandler(GaeBars bars, MissionHandler gaeBase, GaeBar? gaeBar) =>
        (this.bars, this.gaeBase, this.gaeBar) = (bars, gaeBase, gaeBar);

    /// <summary>Raised when the score reaches the goal of the final mission.</summary>
    public event Action? OnFinalMissionCompleted;

    /// <summary>Raised with the mission completed last, and the score.</summary>
    public event Action<Mission, int>? OnMilestoneCompleted;

    /// <summary>Raised with the completed mission, and the points that were missing.</summary>
    public event Action<Mission, int>? OnBarEnded;

    /// <summary>Raised with the new mission, the one before, and the points that it begins with.</summary>
    public event Action<Mission, Mission, int>? OnNewBarStarted;

    /// <summary>Raised with the points to the next stop, while there is a milestone ahead.</summary>
    public event Action<int>? OnNewMilestoned;
    public event Action? OnFinishBarsFilling;

    /// <summary>
    /// Raised before prizes are given, and when the player has taken them from the popup. The arguments are the amounts by currency and the
    /// number of each other item, the current mission, the points that went to earlier missions, and the score before the grant plus all its
    /// points.
    /// </summary>
    public event Action<IReadOnlyDictionary<string, long>, Mission, int, int>? OnGaePrizeGrantStart, OnGaePrizeClaimed;

    /// <summary>Raised with all prizes of a grant, when they have been given.</summary>
    public event Action<IReadOnlyList<CatalogItem>>? OnMiletoneRewardCollected;
    public event Action? OnOpenBoosterPopup, OnBoosterTimerEnded;

    /// <summary>Ends with the running grant. Await this before ending the event, or the bar disappears while it fills.</summary>
    public Task WhenIdle => grantGaeTask?.Task ?? Task.CompletedTask;

    /// <summary>The place from which points fly; null for the player on the board.</summary>
    public Transform? PointsOrigin { get; set; }

    /// <summary>
    /// Gives points to the bar. Ends when the player has all prizes. A failure is thrown, and doesn't keep the bar from taking further points.
    /// </summary>
    /// <param name="renewBar">Goes on with the next mission; otherwise points beyond the current one aren't shown.</param>
    /// <param name="delayTime">Seconds until the points fly.</param>
    /// <param name="prizeItems">One prize for each stop, if the server has named them.</param>
    /// <param name="afterAddingPartcielsAction">Runs when the first points have arrived, and before the bar fills.</param>
    /// <param name="skipInvalidPrizes">Passes stops whose prizes can't be given now.</param>
    /// <param name="showGaeEffect">Lets the points fly.</param>
    /// <param name="showPrizesPopup">False to let the prizes fly to the balances at once.</param>
    /// <param name="processTurnTask">The turn's call, if the points come from a turn.</param>
    public async Task GrantGae(
        bool renewBar, int totalAmountToGive, float delayTime = 0f, IReadOnlyList<CatalogItem>? prizeItems = null,
        Func<Task>? afterAddingPartcielsAction = null, bool skipInvalidPrizes = false, bool showGaeEffect = true,
        bool showPrizesPopup = true, Task<ProcessTurnResult>? processTurnTask = null)
    {
        // The server has paid already what the points bring.
        Dictionary<string, long> bankWhenPaid = bars.Player.virtualCurrency;
        await Grant(async () =>
        {
            int claimScore = await ProcessRewards(
                renewBar, totalAmountToGive, showGaeEffect ? delayTime : null, prizeItems, afterAddingPartcielsAction, skipInvalidPrizes);

            // The turn may have brought an extra reward. That counts from the next grant on, as on the server.
            await WaitForTurn(processTurnTask);
            gaeBase.ApplyNextExtraReward();
            await Show(bar => bar.RenderExtraReward(GetExtraRewardViewModel()));

            if (prizesToGive.Count == 0)
                return;

            List<CatalogItem> prizes = prizesToGive = [.. prizesToGive.Where(item => IsWorthGiving(item, skipInvalidPrizes))];
            if (prizes.Count > 0)
            {
                await GrantPrize(prizes, claimScore, showPrizesPopup);
                await bars.Prizes.CheckBank(bankWhenPaid);
            }
            OnMiletoneRewardCollected.Raise(prizes);
        });
    }

    /// <summary>Fills the bar like <see cref="GrantGae"/>, but returns the prizes for the caller to grant.</summary>
    public async Task<List<CatalogItem>> GrantGaeForBank(
        bool renewBar, int totalAmountToGive, float delayTime = 0f, IReadOnlyList<CatalogItem>? prizeItems = null,
        Func<Task>? afterAddingPartcielsAction = null, bool skipInvalidPrizes = false, bool showGaeEffect = true)
    {
        List<CatalogItem> prizes = [];
        await Grant(async () =>
        {
            await ProcessRewards(
                renewBar, totalAmountToGive, showGaeEffect ? delayTime : null, prizeItems, afterAddingPartcielsAction, skipInvalidPrizes);
            prizes = prizesToGive;
        });
        return prizes;
    }

    public int GetCurrentScore() => gaeBase.Score;

    /// <summary>Returns whether the amount would complete the current mission.</summary>
    public bool AreMissionsCompleted(int amount) => !AreAllMissionsCompleted() && amount >= gaeBase.CurrentMission.goal - gaeBase.Score;

    public bool AreMissionsOrMilestoneCompleted(int amount) => AreMissionsCompleted(amount)
        || Milestones.Any(milestone => gaeBase.Score <= milestone.goal && milestone.goal <= gaeBase.Score + amount);

    public bool AreAllMissionsCompleted() => gaeBase.AreAllMissionsCompleted();

    public void ResetGaeBar() => gaeBase.Reset();

    /// <summary>The index keeps growing while the last mission repeats.</summary>
    public int GetCurrentMissionIndex() => gaeBase.Mission;

    public int GetCurrentMissionGoal() => gaeBase.CurrentMission.goal;

    public void SetPopupGaeBar(GaeBar? bar) => popupGaeBar = bar;

    public void SetupGaeBar(GaeBar bar)
    {
        StopListening();
        gaeBar = bar;
        if (owner != null)
            Listen();
    }

    public void Dispose()
    {
        bars.Catalog.OnUnavailableVC -= HandleUnavailableVC;
        bars.Catalog.OnAvailableVC -= HandleAvailableVC;
        StopListening();
    }

    private IReadOnlyList<Mission> Milestones => gaeBase.CurrentMission.milestones ?? [];

    private void Listen()
    {
        if (!gaeBar.Exists())
            return;

        gaeBar.OnOpenBoosterPopup += AskForBoosterPopup;
        gaeBar.OnBoosterTimerEnded += EndBooster;
    }

    private void StopListening()
    {
        gaeBar?.OnOpenBoosterPopup -= AskForBoosterPopup;
        gaeBar?.OnBoosterTimerEnded -= EndBooster;
    }

    private void AskForBoosterPopup() => OnOpenBoosterPopup.Raise();
    private void EndBooster() => OnBoosterTimerEnded.Raise();

    private async Task Grant(Func<Task> grant)
    {
        await turns.Enter();
        var running = new TaskCompletionSource();
        grantGaeTask = running;
        try
        {
            await grant();
            gaeBase.StayFull();
        }
        finally
        {
            running.SetResult();
            turns.Leave();
        }
    }

    private async Task WaitForTurn(Task<ProcessTurnResult>? processTurnTask)
    {
        if (processTurnTask == null)
            return;

        try
        {
            await bars.Router.popUps.WithLoader(processTurnTask, TURN_GRACE_SECONDS);
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            Reports.Send("quality", "ProcessTurn_exception", ("error", failure));
            throw;
        }
    }
}
