using Kestrane.Tarnhold;
using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Ombrix;

/// <summary>Lets these events introduce themselves.</summary>
[Follows(EventType.AppLoad, 20)]
[Follows(EventType.LevelAchieved, 9)]
public sealed class PinataPopUpPredicate(HiddenChest chest, JackInTheBox jack, PinataEvent pinata) : PredicateRender
{
    private readonly PinataManager[] events = [chest, jack, pinata];

    public override bool CanWait => true;

    public override Task<int> ExecPredicate(EventType eventsType, Dictionary<string, object?>? properties) =>
        Task.FromResult(events.Count(known => known.ShowEntryPopup()));

    public override Task<PopUp?> Render(EventType eventsType) =>
        events.FirstOrDefault(known => known.ShowEntryPopup())?.RenderEntryPopup() ?? Task.FromResult<PopUp?>(null);
}
