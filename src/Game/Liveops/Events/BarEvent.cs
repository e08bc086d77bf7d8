using Kestrane.Ombrix;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>
/// A timed event whose treasures bring points: they fly from the pillar to the event's bar, and the bar's stops hold prizes. The server
/// has counted the points already, and its result is decisive. The smallest example is the parade of the tests.
/// </summary>
public abstract class BarEvent<T>(EventFrame frame, string liveopsId) : TimedEvent<T>(frame, liveopsId), ICollectableRewardGranter
    where T : BarLiveopsEvent<T>, new()
{
    /// <summary>The bar of the current run; null until it is visible.</summary>
    protected GaeBarHandler? Bar { get; private set; }

    /// <summary>The code of the event's points, such as <see cref="Currencies.TRAIL_POINTS"/>.</summary>
    protected abstract string PointsId { get; }

    protected override string? TreasurePicture => PointsId;

    /// <summary>The factor for points, which a booster can raise.</summary>
    protected virtual int Multiplier => 1;

    /// <summary>The name under which the bar lists the treasure's points.</summary>
    protected virtual string FindSource(string collectableId) => collectableId;

    /// <summary>The view of the bar, by default that of the badge.</summary>
    protected virtual GaeBar BarView => (Badge as TournamentBadge)?.GaeBar ?? throw new InvalidOperationException($"{LiveopsID} has no bar.");

    /// <summary>Ends when the player has taken all prizes that the treasure's points have reached.</summary>
    public async Task GrantCollectableReward(string collectableId, Task<ProcessTurnResult>? processTurnTask)
    {
        if (Bar == null || processTurnTask == null || !BucketItemIds.Contains(collectableId))
            return;

        Frame.Router.board.Current?.OnGrantGae.Raise();
        ProcessTurnResult answer;
        try
        {
            answer = await processTurnTask;
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            // The server may have counted the turn or not. The failure itself was already reported by the turn.
            await Renew();
            return;
        }

        await GrantPoints(
            FindSource(collectableId), answer.bar_rewards?.GetValueOrDefault(LiveopsID) ?? new() { is_granted = true },
            Configuration.SecondsAfterTreasure);
    }

    public override async Task CatchUp(LiveopsConfig config, UserLiveopEvent e)
    {
        if (await Read(config, e) is not { } counted || counted.UninqueId != Event?.UninqueId || counted.GaeBase.Total == Event.GaeBase.Total)
            return;

        Event.GaeBase.Reset(counted.GaeBase.Total);
        RenderBadge();
    }

    /// <summary>Called before points arrive. The points wait until the returned task ends.</summary>
    protected virtual Task Prepare(string source, int points) => Task.CompletedTask;

    /// <param name="source">A treasure, or the result of a raid.</param>
    /// <param name="told">The points and prizes that the server has counted.</param>
    /// <param name="delayTime">See <see cref="Configuration.SecondsAfterTreasure"/>.</param>
    protected async Task GrantPoints(string source, SocialGameReward told, float? delayTime)
    {
        if (Bar is not { } bar)
        {
            // The run has just ended in the game. Prizes that the server has still paid are in its balances.
            if (told.bundles.Count > 0)
                Frame.Turns.SettleSoon();
            return;
        }

        if (!told.is_granted)
            return;

        int points = told.points > 0 ? told.points : Event!.GaeBase.GetRewardScore(source) * Multiplier * Frame.Turns.Bet;
        if (points == 0)
            return;

        await Prepare(source, points);
        await Fill(bar, points, told.bundles.ConvertAll(Frame.Catalog.NewCatalogItemFromBundle), delayTime);
    }

    /// <summary>Ends when the player has taken the prizes that the points have reached.</summary>
    protected virtual async Task Fill(GaeBarHandler bar, int points, List<CatalogItem> prizes, float? delayTime)
    {
        var badge = Badge as TournamentBadge;
        badge?.UpdateAmountReceived(points);
        await bar.GrantGae(
            renewBar: true, points, delayTime ?? 0f, prizes, badge == null ? null : badge.ParticleEffectEnter, showGaeEffect: delayTime != null);
        if (badge.Exists())
            await badge.ParticleEffectComplete();
    }

    /// <summary>Fills an entry popup that shows nothing but the bar.</summary>
    protected async Task<GaePopup?> RenderBarPopup(string id)
    {
        Popups popups = Frame.Router.popUps;
        if (Bar is not { } bar || await popups.FindAsync(id) is not GaePopup popup || Event == null)
            return null;

        bar.SetPopupGaeBar(popup.GaeBar);
        var view = new EntryPopupViewModel { gaeData = bar.FillGaeDataForGaeBar() };
        await popups.TryWithLoader(() => popup.Render(Event!.GaeBase.Score, Timer, view));
        return popup;
    }

    protected override void Show() => Bar = Frame.Bars.Create(
        new BarOwner(PointsId, Event!.Id, Event.DynamicImages, Event.TimerTextColor, Event.StartingLevelAvailable), Event.GaeBase, BarView);

    /// <summary>If the currency is that of the bar, the bar has already set its pictures.</summary>
    protected override void DressFlights()
    {
        if (CurrencyItemId != PointsId)
            base.DressFlights();
    }

    protected override void End()
    {
        Bar?.Dispose();
        Bar = null;
    }

    protected override Dictionary<string, object?> DescribeBadge()
    {
        Dictionary<string, object?> badge = base.DescribeBadge();
        foreach ((string key, object? value) in Bar?.FillGaeDataForGaeBar() ?? [])
            badge[key] = value;
        return badge;
    }
}
