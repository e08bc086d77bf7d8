using Kestrane.Ombrix;
using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Tarnhold;

/// <summary>Tells once that there is a new animal to be won.</summary>
[Follows(EventType.AppLoad, 24)]
[Follows(EventType.LevelAchieved, 12)]
public sealed class AnimalChallengePopUpPredicate(AnimalChallengeManager challenge) : EntryPopupPredicate(challenge);
