using Kestrane.Tarnhold;
using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Ombrix;

[Follows(EventType.DiceGoldenBoardTransition)]
public sealed class DiceEventGoldenBoardUnlockedPopUpPredicate(DiceEventsManager dice) : PredicateRender
{
    public override Task<int> ExecPredicate(EventType eventsType, Dictionary<string, object?>? properties) =>
        Task.FromResult(dice.CanShowGoldenBoardTransition ? 1 : 0);

    public override Task<PopUp?> Render(EventType eventsType) => dice.ChangeToGoldenBoard();
}
