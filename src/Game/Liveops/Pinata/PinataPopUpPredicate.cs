/*
 * Hands every PinataManager to the entry popup's rule, on app load and achieved levels.
 */
using Kestrane.Tarnhold;
using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Ombrix;

[Follows(EventType.AppLoad)]
[Follows(EventType.LevelAchieved)]
internal sealed class PinataPopUpPredicate(Managers managers) : EntryPopupPredicate([.. managers.All<PinataManager>()]);
