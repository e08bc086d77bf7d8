using Kestrane.Ombrix;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>Fills a bar: points fly to it, and it grows from stop to stop.</summary>
public sealed partial class GaeBarHandler
{
    /// <summary>
    /// Filling stop by stop would take minutes for points that reach dozens of stops. After this time, the bar jumps to its final score.
    /// </summary>
    private const double MOST_SECONDS_OF_FILLING = 10;

    /// <summary>The prizes that the running grant has reached, in their order.</summary>
    private List<CatalogItem> prizesToGive = [];

    /// <summary>Returns the score before the grant, with all its points added.</summary>
    /// <param name="delayTime">Seconds until the points fly; null to leave the flight out.</param>
    private async Task<int> ProcessRewards(
        bool renewBar, int totalAmountToGive, float? delayTime, IReadOnlyList<CatalogItem>? prizeItems, Func<Task>? afterAddingPartcielsAction,
        bool skipInvalidPrizes)
    {
        prizeItems ??= [];
        Queue<List<CatalogItem>> batch = FindPrizes(totalAmountToGive, prizeItems);
        prizesToGive = [];
        int claimScore = gaeBase.Score + totalAmountToGive;
        gaeBase.GrantTotalScore(totalAmountToGive);

        int remaining = totalAmountToGive;
        if (remaining >= 1 && !AreAllMissionsCompleted())
            await ShowPoints(remaining, delayTime, afterAddingPartcielsAction);

        Clock clock = bars.Router.Clock;
        double end = clock.RealTime + MOST_SECONDS_OF_FILLING;
        bool isLeaping = false;
        (bool shouldGrant, int step) = GetNextAvailablePrize(batch, skipInvalidPrizes, remaining);
        while (remaining >= 1 && !AreAllMissionsCompleted())
        {
            isLeaping = renewBar && clock.RealTime > end;
            bool isEndOfBar = step == gaeBase.CurrentMission.goal - gaeBase.Score;
            bool isEndOfMilestone = Milestones.Any(milestone => milestone.goal == gaeBase.Score + step);
            if (shouldGrant)
            {
                if (!isLeaping)
                    await Show(bar => bar.FillToStop(step, isEndOfBar));
                CollectPrize(batch, prizeItems, skipInvalidPrizes);
            }
            else if (!isLeaping)
                Show(bar => bar.IncreaseValue(step, 1, closeCompletedMilestones: true)).Forget("Filling a bar");

            if (gaeBase.FinalMission is { } final && gaeBase.Score < final.goal && final.goal <= gaeBase.Score + step)
                OnFinalMissionCompleted.Raise();

            gaeBase.GrantScore(step);
            remaining -= step;
            if (isEndOfMilestone)
                OnMilestoneCompleted.Raise(gaeBase.LastMission!, gaeBase.Score);
            if (isEndOfBar && !await EndBar(renewBar, isLeaping, step, remaining))
                break;

            bool hasGranted = shouldGrant;
            (shouldGrant, step) = GetNextAvailablePrize(batch, skipInvalidPrizes, remaining);
            if ((isEndOfBar || (hasGranted && step > 0)) && Milestones.Any(milestone => milestone.goal >= gaeBase.Score + step))
                OnNewMilestoned.Raise(step);
        }

        if (isLeaping)
            await SetNewBar();
        OnFinishBarsFilling.Raise();
        return claimScore;
    }

    /// <summary>Returns the prizes at each stop that the points reach. If the server has named too few, the game's own ones are used.</summary>
    private Queue<List<CatalogItem>> FindPrizes(int points, IReadOnlyList<CatalogItem> prizeItems)
    {
        IEnumerable<List<CatalogItem>> own = gaeBase.CalculatePrizes(points, bars.Catalog)
            .Select(stop => stop.ConvertAll(bars.Catalog.NewCatalogItemFromBundle));
        return new(prizeItems.Select(item => new List<CatalogItem> { item }).Concat(own.Skip(prizeItems.Count)));
    }

    /// <summary>
    /// Returns the points up to the next stop whose prize can be given, or all remaining ones if there is no such stop on their way.
    /// </summary>
    private (bool ShouldGrant, int Step) GetNextAvailablePrize(Queue<List<CatalogItem>> batch, bool skipInvalidPrizes, int remaining)
    {
        (bool shouldGrant, int step) = FindNext();
        return step > remaining ? (false, remaining) : (shouldGrant, step);

        (bool, int) FindNext()
        {
            int distance = 0;
            while (gaeBase.Score + distance < gaeBase.CurrentMission.goal)
            {
                distance += AmountNeededToNextStop(gaeBase.Score + distance);
                if (!skipInvalidPrizes)
                    return (true, distance);
                if (!batch.TryPeek(out List<CatalogItem>? next) || next.Count == 0)
                    return (false, distance);
                if (next.TrueForAll(item => item.IsValid()))
                    return (true, distance);

                batch.Dequeue();
            }

            return (false, distance);
        }
    }

    private int AmountNeededToNextStop(int score) => Milestones.Select(milestone => milestone.goal).Append(gaeBase.CurrentMission.goal)
        .Where(goal => goal > score).Min() - score;

    private void CollectPrize(Queue<List<CatalogItem>> batch, IReadOnlyList<CatalogItem> paid, bool skipInvalidPrizes)
    {
        if (!batch.TryPeek(out List<CatalogItem>? items))
            return;

        // A prize that the server has paid is granted in any case, even when it has become worthless.
        List<CatalogItem> valid = items.FindAll(item => item.IsValid() || paid.Contains(item));
        if (skipInvalidPrizes && valid.Count == 0)
            return;

        prizesToGive.AddRange(valid);
        batch.Dequeue();
    }

    /// <summary>Ends the current mission, and shows the next one. Returns false when the remaining points aren't shown.</summary>
    private async Task<bool> EndBar(bool renewBar, bool isLeaping, int step, int remaining)
    {
        OnBarEnded.Raise(gaeBase.LastMission!, step);
        if (!renewBar)
            return false;

        if (!isLeaping && !AreAllMissionsCompleted())
            await SetNewBar();
        OnNewBarStarted.Raise(gaeBase.CurrentMission, gaeBase.LastMission!, Math.Min(remaining, gaeBase.CurrentMission.goal));
        return true;
    }

    private async Task ShowPoints(int amount, float? delayTime, Func<Task>? afterAddingPartcielsAction)
    {
        if (delayTime is float delay)
            await Show(bar => ShowGrantGaeEffect(bar, amount, delay));
        if (afterAddingPartcielsAction != null)
            await Show(_ => afterAddingPartcielsAction());
        if (gaeBar.Exists())
            gaeBar.UpdateAmountGivenText(amount);
    }

    /// <summary>Lets points fly to the bar. Ends when the first ones have arrived.</summary>
    private async Task ShowGrantGaeEffect(GaeBar bar, int amount, float delay)
    {
        if (owner == null || prizeGranter?.FindGrantablePrize(owner.CurrencyKey) is not { } points
            || points.GetParticle(points.UseSwarmEffect(amount)) is not { } particle)
            return;

        var arrival = new TaskCompletionSource();
        void Arrive() => arrival.TrySetResult();
        particle.OnOneFinish.Add(Arrive);
        try
        {
            Task flight = prizeGranter.GrantPrize(
                new Dictionary<string, long> { [owner.CurrencyKey] = amount }, PointsOrigin ?? bars.FindPlayer(bar), delayTime: delay);
            await Task.WhenAny(arrival.Task, flight);
            flight.Forget("Flying points to a bar");
        }
        finally
        {
            particle.OnOneFinish.Remove(Arrive);
        }
    }

    /// <summary>Plays an animation. A failure in it is only reported, so that the player still gets the prizes.</summary>
    private async Task Show(Func<GaeBar, Task> motion)
    {
        if (!gaeBar.Exists())
            return;

        try
        {
            await motion(gaeBar);
        }
        catch (Exception failure)
        {
            if (gaeBar.Exists())
                gaeBar.Host.Report("Showing a points bar", failure);
        }
    }
}
