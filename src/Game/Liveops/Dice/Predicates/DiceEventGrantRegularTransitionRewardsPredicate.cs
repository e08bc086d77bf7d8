using Kestrane.Tarnhold;
using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Ombrix;

/// <summary>Grants the prizes of a visit to the board.</summary>
[Follows(EventType.CompleteDice, After = 0.5f)]
[Follows(EventType.BackFromRegularDice, After = 0.5f)]
[Follows(EventType.BackFromGoldenDice, After = 0.5f)]
[Follows(EventType.FirstReturnFromGoldenDice, After = 0.5f)]
public sealed class DiceEventGrantRegularTransitionRewardsPredicate(DiceEventsManager dice) : PredicateRender
{
    public override Task<int> ExecPredicate(EventType eventsType, Dictionary<string, object?>? properties) =>
        Task.FromResult(dice is { HasRewardsToGrant: true, NeedGoldenBoardTransition: false } ? 1 : 0);

    public override Task<PopUp?> Render(EventType eventsType) => dice.RenderPrizePopup();
}
