using Kestrane.Tarnhold;
using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Ombrix;

/// <summary>Asks both tournaments whether they have something to show.</summary>
public abstract class TournamentPredicate(
    TournamentManager tournA, TournamentManager tournB, Func<TournamentManager, bool> isDue, Func<TournamentManager, Task<PopUp?>> render) : PredicateRender
{
    private Stack<TournamentManager> waiting = [];

    public override Task<int> ExecPredicate(EventType eventsType, Dictionary<string, object?>? properties)
    {
        waiting = new(new[] { tournA, tournB }.Where(isDue));
        return Task.FromResult(waiting.Count);
    }

    public override Task<PopUp?> Render(EventType eventsType) => waiting.TryPop(out TournamentManager? next) ? render(next) : Task.FromResult<PopUp?>(null);
}
