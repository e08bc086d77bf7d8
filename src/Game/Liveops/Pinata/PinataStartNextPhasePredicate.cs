/*
 * Hands every PinataManager to the next phase's rule when an event phase is completed.
 */
using Kestrane.Tarnhold;
using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Ombrix;

[Follows(EventType.EventPhaseCompleted)]
internal sealed class PinataStartNextPhasePredicate(Managers managers) : NextPhasePredicate([.. managers.All<PinataManager>()]);
