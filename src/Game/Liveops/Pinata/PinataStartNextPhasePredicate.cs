using Kestrane.Tarnhold;
using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Ombrix;

[Follows(EventType.EventPhaseCompleted)]
public sealed class PinataStartNextPhasePredicate(HiddenChest chest, JackInTheBox jack, PinataEvent pinata) : NextPhasePredicate(chest, jack, pinata);
