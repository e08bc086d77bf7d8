namespace Kestrane.Ombrix;

/// <summary>The badge of an event with points. Its bar opens beside it while points fly in.</summary>
public class TournamentBadge : Sticker
{
    [SceneData] internal Counter? rankCounter;
    [SceneData] internal TextHolder? amountReceived;
    [SceneData] internal GaeBar? gaeBar;
    [SceneData] internal float hideBarDelay, waitForBarOpenDelay;

    public readonly SceneEvent OnBarOpened = new(), OnBarClosed = new(), OnStartBarFill = new(), OnUpdateAmountReceived = new();
    public readonly SceneEvent OnRankUpdate = new(), OnTimerFinished = new(), OnRendered = new();

    private bool isFortuneChase;

    public GaeBar? GaeBar => gaeBar;

    public override void Created()
    {
        base.Created();
        gaeBar?.OnCounterStart.Add(StartAddingPartciels);
    }

    /// <param name="data">The values for the sticker and its bar, see <see cref="Tarnhold.GaeBarHandler"/>.</param>
    /// <param name="showGae">Updates the bar, too.</param>
    public async Task Render(Dictionary<string, object?> data, Timer? timer, bool showGae)
    {
        isFortuneChase = data.GetValueOrDefault("isFortuneChase") as bool? ?? isFortuneChase;
        await Render(data, timer);
        if (showGae)
            await UpdateBar(data);
        OnRendered.Raise();
    }

    public Task UpdateBar(Dictionary<string, object?> data) => gaeBar.Exists()
        ? gaeBar.Render(data, (int)data["score"]!, timer: null, isReloaded: true, isWithDelay: true, isLock: false)
        : Task.CompletedTask;

    /// <summary>Opens the bar before it fills. Pass this as <c>afterAddingPartcielsAction</c> of a grant.</summary>
    public async Task ParticleEffectEnter()
    {
        OnBarOpened.Raise();
        await Clock.Delay(waitForBarOpenDelay, UntilDestroyed);
    }

    /// <summary>Closes the bar after the grant.</summary>
    public async Task ParticleEffectComplete()
    {
        await Clock.Delay(hideBarDelay, UntilDestroyed);
        OnBarClosed.Raise();
    }

    public void UpdateAmountReceived(int amountToGive)
    {
        amountReceived?.Render(amountToGive);
        gaeBar?.UpdateAmountGivenText(amountToGive);
        OnUpdateAmountReceived.Raise();
    }

    public void UpdateRank(int rank)
    {
        OnRankUpdate.Raise();
        rankCounter?.SetValue(rank, 0);
    }

    /// <summary>Keeps the badge for most events, because they show a result first and remove the badge themselves.</summary>
    public override void TimerFinish()
    {
        if (isFortuneChase)
            base.TimerFinish();
        OnTimerFinished.Raise();
    }

    public void StartAddingPartciels() => OnStartBarFill.Raise();
}
