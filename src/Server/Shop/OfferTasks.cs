using Kestrane.Tolvik;

namespace Kestrane.Server;

/// <summary>Some sections of offers are earned by playing. The game counts the same on its own, to show how far it is.</summary>
internal sealed class OfferTasks(Shop shop) : IActionListener
{
    private readonly PlayerActionType[] wanted = [.. shop.All.Where(goods => goods.Terms.Is_Task).Select(goods => goods.Terms.Limits.Task_Type)];

    public void OnAction(PlayerSession player, PlayerAction action)
    {
        if (action.Counted.Any(counted => wanted.Contains(counted.Type)))
            shop.CountTasks(player, action.Counted);
    }
}
