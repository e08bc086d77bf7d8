using Kestrane.Tarnhold;
using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Ombrix;

[Follows(EventType.EventPhaseCompleted, 2)]
public sealed class FortuneChaseStartNextPhasePredicate(FortuneChaseEvent chase, ZezezeRovudirizEvent mine) : NextPhasePredicate(chase, mine);
