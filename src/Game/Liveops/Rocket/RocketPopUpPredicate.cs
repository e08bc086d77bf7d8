using Kestrane.Tarnhold;
using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Ombrix;

/// <summary>Lets the rockets introduce themselves.</summary>
[Follows(EventType.AppLoad)]
public sealed class RocketPopUpPredicate(RocketManager rocket) : EntryPopupPredicate(rocket);
