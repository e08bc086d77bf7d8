using Kestrane.Tarnhold;
using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Ombrix;

/// <summary>Tells of a tournament that has begun.</summary>
[Follows(EventType.AppLoad, 17)]
[Follows(EventType.LevelAchieved, 6)]
public sealed class TournamentPopupPredicate(TournamentA tournA, TournamentB tournB)
    : TournamentPredicate(tournA, tournB, known => known.ShowEntryPopup(), known => known.RenderEntryPopup())
{
    public override bool CanWait => true;
}

/// <summary>Shows how a tournament has ended while the player was away.</summary>
[Follows(EventType.AppLoad, 3)]
public sealed class TournamentEndPopupPredicate(TournamentA tournA, TournamentB tournB)
    : TournamentPredicate(tournA, tournB, known => known.HasCompletedTournament(), known => known.RenderResult());
