namespace Kestrane.Ombrix;

/// <summary>
/// The way to a prize, with others along it. It shows the score and says where the score has stopped; whoever listens gives the
/// prizes.
/// </summary>
public class PrizeBar : Interactable
{
    [SceneData] internal string id = "";

    /// <summary>Counts the score.</summary>
    [SceneData] internal Counter amountCounter = null!;
    [SceneData] internal fillAnimation fillAnimation = null!;

    /// <summary>At the end of the way.</summary>
    [SceneData] internal PrizePanel? prize;
    [SceneData] internal List<MilestoneBar> milestones = [];

    public readonly SceneEvent OnBarFull = new(), OnCounterStart = new(), OnCounterFinish = new();

    /// <summary>The score has stopped at one: says which, by its goal.</summary>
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

    /// <summary>A bar that goes away can't count any more, but whoever waits for it must go on.</summary>
    public override void Disabled()
    {
        base.Disabled();
        EndCounting();
    }

    /// <summary>Ends when all is drawn.</summary>
    /// <param name="milestonesData">Those that have none are closed. Without any list all stay as they are.</param>
    /// <param name="showCompletedMilestones">Those that were reached already stay too.</param>
    public async Task Render(
        long goal, long score, IReadOnlyDictionary<string, object?>? prizes = null, bool isLock = false,
        IReadOnlyList<MilestoneBarData>? milestonesData = null, bool showCompletedMilestones = false)
    {
        List<Task> drawing = [];
        if (prize.Exists() && prizes != null)
            drawing.Add(prize.Render(prizes));

        for (int i = 0; milestonesData != null && i < milestones.Count; i++)
        {
            if (i < milestonesData.Count)
                drawing.Add(milestones[i].Render(milestonesData[i], goal, score, showCompletedMilestones));
            else
                milestones[i].Close();
        }

        await Task.WhenAll(drawing);
        if (!this.Exists())
            return;

        Lock(isLock);
        fillAnimation.Set(score, goal);
        amountCounter.SetValue(score, goal);
    }

    /// <summary>Ends when the score has arrived, and the milestone there has had its moment.</summary>
    /// <param name="closeCompletedMilestones">Those that were passed go.</param>
    public async Task IncreaseValue(int amount, int factor, bool closeCompletedMilestones)
    {
        bool isSeen = amountCounter.SceneObject.IsActiveInScene;

        // Gains that follow each other quickly are counted in one go, and end together.
        if (isSeen && counting is not { Task.IsCompleted: false })
            counting = new TaskCompletionSource();
        amountCounter.IncreaseValue(amount, factor);
        if (isSeen)
            await counting!.Task.WaitAsync(UntilDestroyed);

        OnCounterFinish.Raise();
        await CheckMilestones(closeCompletedMilestones);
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
