using Kestrane.Tarnhold;
using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Ombrix;

[Follows(EventType.EventPhaseCompleted)]
public sealed class FortuneChaseStartNextPhasePredicate(FortuneChaseEvent chase, ZezezeRovudirizEvent mine) : NextPhasePredicate(chase, mine);
