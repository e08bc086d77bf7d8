namespace Kestrane.Ombrix;

/// <summary>
/// The forms of an island cost most, and are the same in every game that this process plays. So those that were needed last stay.
/// All of them together would take 30 MB.
/// </summary>
internal static class RecentPlans
{
    /// <summary>More than the map shows at once.</summary>
    private const int MOST = 6;

    private static readonly Lock access = new();

    /// <summary>What was needed last comes last.</summary>
    private static readonly List<(Type Island, Lazy<IslandPlan> Plan)> plans = new(MOST);

    /// <summary>Every kind of island has one.</summary>
    public static Lazy<IslandPlan> Get(Type island, Func<IslandPlan> make)
    {
        lock (access)
        {
            for (int i = plans.Count - 1; i >= 0; i--)
                if (plans[i] is var known && known.Island == island)
                {
                    plans.RemoveAt(i);
                    plans.Add(known);
                    return known.Plan;
                }

            if (plans.Count == MOST)
                plans.RemoveAt(0);
            Lazy<IslandPlan> plan = new(make);
            plans.Add((island, plan));
            return plan;
        }
    }
}
