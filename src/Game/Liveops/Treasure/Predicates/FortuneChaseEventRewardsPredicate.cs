using Kestrane.Tarnhold;
using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Ombrix;

/// <summary>Opens the grand prize on the main board, before the next phase begins.</summary>
[Follows(EventType.CompleteFortunePoppin)]
[Follows(EventType.CompleteZezezeRovudiriz)]
[Follows(EventType.EventPhaseCompleted)]
public sealed class FortuneChaseEventRewardsPredicate(FortuneChaseEvent chase, ZezezeRovudirizEvent mine) : PredicateRender
{
    private FortuneChaseEventsManager? target;

    public override Task<int> ExecPredicate(EventType eventsType, Dictionary<string, object?>? properties)
    {
        target = ((FortuneChaseEventsManager[])[chase, mine]).FirstOrDefault(known => known.HasRewardsToGrant
            && (eventsType != EventType.EventPhaseCompleted || known.LiveopsID == properties?.GetValueOrDefault("liveops_id") as string));
        return Task.FromResult(target == null ? 0 : 1);
    }

    public override Task<PopUp?> Render(EventType eventsType) => target!.RenderPrizePopup();
}
