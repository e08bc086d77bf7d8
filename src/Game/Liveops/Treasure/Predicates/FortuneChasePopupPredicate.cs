using Kestrane.Tarnhold;
using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Ombrix;

[Follows(EventType.AppLoad, 21)]
[Follows(EventType.LevelAchieved, 10)]
public sealed class FortuneChasePopupPredicate(FortuneChaseEvent chase, ZezezeRovudirizEvent mine) : EntryPopupPredicate(mine, chase);
