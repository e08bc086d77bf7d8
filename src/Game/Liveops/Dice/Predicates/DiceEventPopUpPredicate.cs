using Kestrane.Tarnhold;
using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Ombrix;

/// <summary>Invites to the picnic, once in each run.</summary>
[Follows(EventType.AppLoad)]
[Follows(EventType.LevelAchieved)]
public sealed class DiceEventPopUpPredicate(DiceEventsManager dice) : EntryPopupPredicate(dice);
