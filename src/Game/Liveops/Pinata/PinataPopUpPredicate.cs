using Kestrane.Tarnhold;
using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Ombrix;

[Follows(EventType.AppLoad)]
[Follows(EventType.LevelAchieved)]
public sealed class PinataPopUpPredicate(HiddenChest chest, JackInTheBox jack, PinataEvent pinata) : EntryPopupPredicate(chest, jack, pinata);
