using Kestrane.Tarnhold;
using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Ombrix;

[Follows(EventType.EventPhaseCompleted)]
public sealed class TrailStartNextPhasePredicate(TrailEventsManager trail) : NextPhasePredicate(trail);
