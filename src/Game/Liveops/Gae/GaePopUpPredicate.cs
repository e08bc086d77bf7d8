using Kestrane.Tarnhold;
using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Ombrix;

/// <summary>A new mission bar introduces itself on the next island. The bar itself is always in view, so that is soon enough.</summary>
[Follows(EventType.LevelAchieved, 14)]
public sealed class GaePopUpPredicate(GAEEventManager gae) : EntryPopupPredicate(gae);
