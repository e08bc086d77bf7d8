using Kestrane.Ombrix;
using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Tarnhold;

/// <summary>Tells once that there is a new animal to be won.</summary>
[Follows(EventType.AppLoad)]
[Follows(EventType.LevelAchieved)]
public sealed class AnimalChallengePopUpPredicate(AnimalChallengeManager challenge) : EntryPopupPredicate(challenge);
