using Kestrane.Tarnhold;
using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Ombrix;

/// <summary>Lets these events introduce themselves.</summary>
[Follows(EventType.AppLoad, 21)]
[Follows(EventType.LevelAchieved, 10)]
public sealed class FortuneChasePopupPredicate(FortuneChaseEvent chase, ZezezeRovudirizEvent mine) : PredicateRender
{
    private readonly FortuneChaseEventsManager[] events = [mine, chase];

    public override bool CanWait => true;

    public override Task<int> ExecPredicate(EventType eventsType, Dictionary<string, object?>? properties) =>
        Task.FromResult(events.Count(known => known.ShowEntryPopup()));

    public override Task<PopUp?> Render(EventType eventsType) =>
        events.FirstOrDefault(known => known.ShowEntryPopup())?.RenderEntryPopup() ?? Task.FromResult<PopUp?>(null);
}
