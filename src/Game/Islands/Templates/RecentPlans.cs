namespace Kestrane.Ombrix;

/// <summary>
/// Keeps the plans of the islands that were used last. Their meshes take long to make, and are the same for all games in this process. The plans
/// of all islands together would take 30 MB.
/// </summary>
internal static class RecentPlans
{
    /// <summary>The number of plans to keep. The map never shows this many islands at once.</summary>
    private const int MOST = 6;

    private static readonly Lock access = new();

    /// <summary>The plans in the order of their last use. The most recent one is at the end.</summary>
    private static readonly List<(Type Island, Lazy<IslandPlan> Plan)> plans = new(MOST);

    /// <summary>Returns the plan of an island's class, and creates it if it isn't kept.</summary>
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
