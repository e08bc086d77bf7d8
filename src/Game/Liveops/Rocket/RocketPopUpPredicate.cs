using Kestrane.Tarnhold;
using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Ombrix;

/// <summary>Introduces the rocket event.</summary>
[Follows(EventType.AppLoad)]
public sealed class RocketPopUpPredicate(RocketManager rocket) : EntryPopupPredicate(rocket);
