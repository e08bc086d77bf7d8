using Kestrane.Ombrix;
using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Tarnhold;

/// <summary>Shows what a finished island gives.</summary>
public sealed class IslandCompletePopUpPredicate(IslandsManager islandsManager) : PredicateRender
{
    public override Task<int> ExecPredicate(EventType eventsType, Dictionary<string, object?>? properties) =>
        Task.FromResult(islandsManager.IsIslandCompleted() ? 1 : 0);

    public override Task<PopUp?> Render(EventType eventsType) => islandsManager.RenderIslandCompletePopupOnEvent();
}
