namespace Kestrane.Ombrix;

/// <summary>
/// A progress bar towards a prize, with milestones on the way. It shows the score and raises an event at each milestone; its owner
/// gives the prizes.
/// </summary>
public class PrizeBar : Interactable
{
    [SceneData] internal string id = "";

    [SceneData] internal Counter amountCounter = null!;
    [SceneData] internal fillAnimation fillAnimation = null!;

    /// <summary>The prize at the end of the bar.</summary>
    [SceneData] internal PrizePanel? prize;
    [SceneData] internal List<MilestoneBar> milestones = [];

    /// <summary>The milestones' places. Without it, a bar has no milestones.</summary>
    [SceneData] internal BarStops? stops;

    /// <summary>For the score of a bar that may have milestones: on the bar while it has none, and above it otherwise.</summary>
    [SceneData] internal Rect? scoreInside, scoreAbove;

    public readonly SceneEvent OnBarFull = new(), OnCounterStart = new(), OnCounterFinish = new();

    /// <summary>The score has reached a milestone; with its goal.</summary>
    public readonly SceneEvent<int> OnMilestoneEnterd = new();

    private TaskCompletionSource? counting;

    public string Id => id;
    public Counter AmountCounter => amountCounter;

    public override void Created()
    {
        base.Created();
        amountCounter.OnStart.Add(OnCounterStart.Raise);
        amountCounter.OnFinish.Add(EndCounting);
        fillAnimation.OnReachCapacity += OnBarFull.Raise;
    }

    /// <summary>A hidden bar can't count on, so callers that await the counting are released.</summary>
    public override void Disabled()
    {
        base.Disabled();
        EndCounting();
    }

    /// <summary>Ends when the bar is drawn.</summary>
    /// <param name="milestonesData">Milestones without data are closed. If the list is missing, all stay as they are.</param>
    /// <param name="showCompletedMilestones">Whether milestones that were reached already stay visible.</param>
    public async Task Render(
        long goal, long score, IReadOnlyDictionary<string, object?>? prizes = null, bool isLock = false,
        IReadOnlyList<MilestoneBarData>? milestonesData = null, bool showCompletedMilestones = false)
    {
        List<Task> drawing = [];
        if (prize.Exists() && prizes != null)
            drawing.Add(prize.Render(prizes));

        if (stops.Exists() && milestonesData != null)
        {
            milestonesData = [.. milestonesData.OrderBy(milestone => milestone.goal)];
            stops.Fit(milestones, milestonesData.Count);
            IReadOnlyList<float> shares = stops.Place([.. milestonesData.Select(milestone => milestone.goal)], goal);
            drawing.AddRange(milestonesData.Select((milestone, i) => milestones[i].Render(milestone, shares[i], score, showCompletedMilestones)));
            foreach (MilestoneBar spare in milestones.Skip(milestonesData.Count))
                spare.Close();
            PlaceScore(isInside: milestonesData.Count == 0);
        }

        await Task.WhenAll(drawing);
        if (!this.Exists())
            return;

        Lock(isLock);
        fillAnimation.Set(Measure(score), goal);
        amountCounter.SetValue(score, goal);
        stops?.Follow(milestones, score, isAtOnce: true);
    }

    /// <summary>For wiring: the score is about to change by that much.</summary>
    public void FillBy(double change) => fillAnimation.FillTo(Measure(amountCounter.Value + change));

    /// <summary>Counts the score up, and ends after the animation of a milestone that it reaches.</summary>
    public async Task IncreaseValue(int amount, int factor, bool closeCompletedMilestones)
    {
        bool isSeen = amountCounter.SceneObject.IsActiveInScene;

        // Gains in quick succession are counted in one animation, and their tasks end together.
        if (isSeen && counting is not { Task.IsCompleted: false })
            counting = new TaskCompletionSource();
        amountCounter.IncreaseValue(amount, factor);
        if (isSeen)
            await counting!.Task.WaitAsync(UntilDestroyed);

        OnCounterFinish.Raise();
        await CheckMilestones(closeCompletedMilestones);
        if (this.Exists())
            stops?.Follow(milestones, amountCounter.Value, isAtOnce: false);
    }

    private double Measure(double score) => stops.Exists() ? stops.Measure(score) : score;

    private void PlaceScore(bool isInside)
    {
        if (!scoreInside.Exists() || !scoreAbove.Exists())
            return;

        Rect score = amountCounter.text!.Rect;
        score.SetParent(isInside ? scoreInside : scoreAbove, keepWorldPose: false);
        score.At(isInside ? Spot.Middle : Spot.TopLeft);
    }

    private async Task CheckMilestones(bool closeCompletedMilestones)
    {
        foreach (MilestoneBar milestone in milestones)
        {
            if (Conversion.AreEqual(amountCounter.Value, milestone.Goal))
            {
                OnMilestoneEnterd.Raise(milestone.Goal);
                milestone.Complete();
                await Clock.Delay(milestone.CompleteDelay, UntilDestroyed);
                return;
            }

            if (closeCompletedMilestones && amountCounter.Value > milestone.Goal)
                milestone.Close();
        }
    }

    private void EndCounting() => counting?.TrySetResult();
}
