namespace Kestrane.Ombrix;

/// <summary>
/// The forms of an island cost most, and are the same in every game that this process plays. So those that were needed last stay.
/// All of them together would take 30 MB.
/// </summary>
internal static class RecentPlans
{
    /// <summary>The map never shows that many islands at once.</summary>
    private const int MOST = 6;

    private static readonly Lock access = new();

    /// <summary>The plan that was used last is at the end.</summary>
    private static readonly List<(Type Island, Lazy<IslandPlan> Plan)> plans = new(MOST);

    /// <summary>Returns the plan of an island's class, and makes it if it isn't kept.</summary>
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
