using Kestrane.Ombrix;
using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Tarnhold;

[Follows(EventType.IslandComplete, After = SECONDS_TO_CELEBRATE)]
public sealed class IslandCompletePopUpPredicate(IslandsManager islandsManager) : PredicateRender
{
    /// <summary>The island's own celebration comes first.</summary>
    private const float SECONDS_TO_CELEBRATE = 2.4f;

    public override Task<int> ExecPredicate(EventType eventsType, Dictionary<string, object?>? properties) =>
        Task.FromResult(islandsManager.IsIslandCompleted() ? 1 : 0);

    public override Task<PopUp?> Render(EventType eventsType) => islandsManager.RenderIslandCompletePopupOnEvent();
}
