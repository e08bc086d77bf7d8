/*
 * Ties the rocket event's entry popup to app loading and achieved levels.
 */
using Kestrane.Tarnhold;
using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Ombrix;

[Follows(EventType.AppLoad)]
[Follows(EventType.LevelAchieved)]
public sealed class RocketPopUpPredicate(RocketManager rocket) : EntryPopupPredicate(rocket);
