using Kestrane.Tarnhold;
using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Ombrix;

[Follows(EventType.EventPhaseCompleted, 3)]
public sealed class TrailStartNextPhasePredicate(TrailEventsManager trail) : NextPhasePredicate(trail);
