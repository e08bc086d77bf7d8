using Kestrane.Ombrix;
using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Tarnhold;

/// <summary>Announces a new animal once.</summary>
[Follows(EventType.AppLoad)]
[Follows(EventType.LevelAchieved)]
public sealed class AnimalChallengePopUpPredicate(AnimalChallengeManager challenge) : EntryPopupPredicate(challenge);
