using Kestrane.Tarnhold;
using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Ombrix;

/// <summary>Shows the prizes of the completed board, before the golden one opens.</summary>
[Follows(EventType.DiceGoldenBoardTransition, After = 0.5f)]
public sealed class DiceEventRewardsGoldenBoardUnlockedPredicate(DiceEventsManager dice) : PredicateRender
{
    public override Task<int> ExecPredicate(EventType eventsType, Dictionary<string, object?>? properties) =>
        Task.FromResult(dice is { HasRewardsToGrant: true, NeedGoldenBoardTransition: true } ? 1 : 0);

    public override Task<PopUp?> Render(EventType eventsType) => dice.RenderGrandPrizePopup();
}
