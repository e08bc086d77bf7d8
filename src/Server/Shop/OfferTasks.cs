using Kestrane.Tolvik;

namespace Kestrane.Server;

/// <summary>Counts players' actions for sections of offers that are earned by a task. The game counts them too, to show the progress.</summary>
internal sealed class OfferTasks(Shop shop) : IActionListener
{
    private readonly PlayerActionType[] wanted = [.. shop.All.Where(goods => goods.Terms.Is_Task).Select(goods => goods.Terms.Limits.Task_Type)];

    public void OnAction(PlayerSession player, PlayerAction action)
    {
        if (action.Counted.Any(counted => wanted.Contains(counted.Type)))
            shop.CountTasks(player, action.Counted);
    }
}
