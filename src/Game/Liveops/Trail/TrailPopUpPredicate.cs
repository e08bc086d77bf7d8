using Kestrane.Tarnhold;
using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Ombrix;

/// <summary>Invites to the river, once in each run.</summary>
[Follows(EventType.AppLoad)]
[Follows(EventType.LevelAchieved)]
public sealed class TrailPopUpPredicate(TrailEventsManager trail) : EntryPopupPredicate(trail);
