using Kestrane.Tarnhold;
using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Ombrix;

/// <summary>Introduces the barn raising, once in each run.</summary>
[Follows(EventType.AppLoad)]
[Follows(EventType.LevelAchieved)]
internal sealed class PartnersInfoPopUpPredicate(PartnersEventsManager partners) : EntryPopupPredicate(partners);
