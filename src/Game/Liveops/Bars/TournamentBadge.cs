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

    /// <param name="data">What stickers take, and for the bar what <see cref="Tarnhold.GaeBarHandler"/> says of it.</param>
    /// <param name="showGae">The bar too.</param>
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

    /// <summary>Before the bar fills: as <c>afterAddingPartcielsAction</c> of a grant.</summary>
    public async Task ParticleEffectEnter()
    {
        OnBarOpened.Raise();
        await Clock.Delay(waitForBarOpenDelay, UntilDestroyed);
    }

    /// <summary>After the grant.</summary>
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

    /// <summary>Most events have something to say when their time is up, and take the badge away themselves.</summary>
    public override void TimerFinish()
    {
        if (isFortuneChase)
            base.TimerFinish();
        OnTimerFinished.Raise();
    }

    public void StartAddingPartciels() => OnStartBarFill.Raise();
}
