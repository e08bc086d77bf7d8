using Kestrane.Tarnhold;
using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Ombrix;

[Follows(EventType.AppLoad, 20)]
[Follows(EventType.LevelAchieved, 9)]
public sealed class PinataPopUpPredicate(HiddenChest chest, JackInTheBox jack, PinataEvent pinata) : EntryPopupPredicate(chest, jack, pinata);
