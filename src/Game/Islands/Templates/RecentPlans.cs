namespace Kestrane.Ombrix;

/// <summary>
/// The forms of an island cost most, and are the same in every game that this process plays. So those that were needed last stay;
/// all of them together would take more room than the rest of the game.
/// </summary>
internal static class RecentPlans
{
    /// <summary>More than the map shows at once.</summary>
    private const int MOST = 6;

    private static readonly Lock access = new();

    /// <summary>What was needed last comes last.</summary>
    private static readonly List<(Type Island, Lazy<IslandPlan> Plan)> plans = new(MOST + 1);

    /// <summary>Every kind of island has one.</summary>
    public static Lazy<IslandPlan> Get(Type island, Func<IslandPlan> make)
    {
        lock (access)
        {
            int known = plans.Count - 1;
            while (known >= 0 && plans[known].Island != island)
                known--;

            (Type Island, Lazy<IslandPlan> Plan) found = known >= 0 ? plans[known] : (island, new Lazy<IslandPlan>(make));
            if (known >= 0)
                plans.RemoveAt(known);
            else if (plans.Count == MOST)
                plans.RemoveAt(0);
            plans.Add(found);
            return found.Plan;
        }
    }
}
