using Kestrane.Ombrix;
using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Tarnhold;

/// <summary>Announces what the new level unlocks, after the reward of the finished island.</summary>
[Follows(EventType.IslandComplete)]
internal sealed class UnlockPopupPredicate(UnlockManager unlocks) : PredicateRender
{
    public override async Task<int> ExecPredicate(EventType eventsType, Dictionary<string, object?>? properties) => await unlocks.HasNews() ? 1 : 0;

    public override Task<PopUp?> Render(EventType eventsType) => unlocks.RenderUnlockPopup();
}
