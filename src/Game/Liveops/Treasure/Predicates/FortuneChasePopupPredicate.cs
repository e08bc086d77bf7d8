using Kestrane.Tarnhold;
using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Ombrix;

[Follows(EventType.AppLoad)]
[Follows(EventType.LevelAchieved)]
public sealed class FortuneChasePopupPredicate(FortuneChaseEvent chase, ZezezeRovudirizEvent mine) : EntryPopupPredicate(mine, chase);
