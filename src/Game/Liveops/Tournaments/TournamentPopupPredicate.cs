using Kestrane.Tarnhold;
using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Ombrix;

[Follows(EventType.AppLoad)]
[Follows(EventType.LevelAchieved)]
public sealed class TournamentPopupPredicate(TournamentA tournA, TournamentB tournB) : EntryPopupPredicate(tournB, tournA);

/// <summary>Shows the result of a tournament that ended while the player was away.</summary>
[Follows(EventType.AppLoad)]
public sealed class TournamentEndPopupPredicate(TournamentA tournA, TournamentB tournB) : PredicateRender
{
    private Queue<TournamentManager> waiting = [];

    public override Task<int> ExecPredicate(EventType eventsType, Dictionary<string, object?>? properties)
    {
        waiting = new(((TournamentManager[])[tournB, tournA]).Where(known => known.HasCompletedTournament()));
        return Task.FromResult(waiting.Count);
    }

    public override Task<PopUp?> Render(EventType eventsType) =>
        waiting.TryDequeue(out TournamentManager? next) ? next.RenderResult() : Task.FromResult<PopUp?>(null);
}
