using Kestrane.Tarnhold;
using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Ombrix;

/// <summary>Invites to the picnic, once in each run.</summary>
[Follows(EventType.AppLoad, 19)]
[Follows(EventType.LevelAchieved, 8)]
public sealed class DiceEventPopUpPredicate(DiceEventsManager dice) : EntryPopupPredicate(dice);
