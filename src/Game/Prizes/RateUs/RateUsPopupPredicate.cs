using Kestrane.Ombrix;
using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Tarnhold;

[Follows(EventType.LevelAchieved)]
public sealed class RateUsPopupPredicate(RateUsManager rateUsManager) : PredicateRender
{
    public override Task<int> ExecPredicate(EventType eventsType, Dictionary<string, object?>? properties) =>
        Task.FromResult(rateUsManager.CanViewRateUsPopup() ? 1 : 0);

    public override Task<PopUp?> Render(EventType eventsType) => rateUsManager.RenderPopup();
}
