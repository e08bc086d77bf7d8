using Kestrane.Tarnhold;
using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Ombrix;

/// <summary>Says what the barn raising is about, once in each run.</summary>
[Follows(EventType.AppLoad, 16)]
[Follows(EventType.LevelAchieved, 3)]
internal sealed class PartnersInfoPopUpPredicate(PartnersEventsManager partners) : EntryPopupPredicate(partners);
